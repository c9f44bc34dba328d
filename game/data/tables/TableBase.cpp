/*
 * Finds, deciphers and parses the table files, from the downloaded folder or from the built-in
 * one. ReadRemote and ReadLocal differ just in the getter they pass to Parse, and failures come
 * out as a TableError that begins with the file name.
 */
#include "game/data/tables/TableBase.h"

#include "engine/app/App.h"
#include "engine/data/Files.h"
#include "game/data/EncryptUtils.h"

std::string TableBase::GetConfigRemoteFilePath(const std::string& fileName) {
  return App::Settings().data + "/game_config/" + fileName;
}
std::string TableBase::GetConfigLocalFilePath(const std::string& fileName) {
  return App::Settings().content + "/tables/" + fileName;
}

static std::string Decipher(const std::string& path) {
  auto bytes = Files::Read(path);
  // A missing file becomes empty text here, which Parse then turns into an error.
  return bytes ? EncryptUtils::DecryptStringDefault(*bytes) : "";
}
std::string TableBase::GetConfigRemoteText(const std::string& fileName) {
  return Decipher(GetConfigRemoteFilePath(fileName));
}
std::string TableBase::GetConfigLocalText(const std::string& fileName) {
  return Decipher(GetConfigLocalFilePath(fileName));
}

static Json Parse(const std::string& fileName, std::string (*getText)(const std::string&),
                  const char* ifAbsent) {
  try {
    std::string text = getText(fileName);
    // Caught just below, as TableError is a std::exception too, and thrown again with the file
    // name in front.
    if (text.empty()) throw TableError(ifAbsent);
    return Json::Parse(text);
  } catch (const std::exception& error) {
    throw TableError(fileName + ": " + error.what());
  }
}
Json TableBase::ReadRemote(const std::string& fileName) {
  return Parse(fileName, &GetConfigRemoteText, "file REMOTE config cannot be NULL");
}
Json TableBase::ReadLocal(const std::string& fileName) {
  return Parse(fileName, &GetConfigLocalText, "file LOCAL config cannot be NULL");
}
bool TableBase::HasRemoteFile(const std::string& fileName) {
  // Tells that the file exists, not that it can be read; ReadRemote may still throw.
  return Files::Exists(GetConfigRemoteFilePath(fileName));
}

void TableBase::FillPlace(const char* fileName, const FieldType* type, void* place, const Json& from) {
  try {
    // place is untyped, so type must describe exactly the object it points to.
    type->Read(place, from);
  } catch (const std::exception& error) {
    throw TableError(std::string(fileName) + ": " + error.what());
  }
}
