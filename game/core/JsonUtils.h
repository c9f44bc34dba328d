#pragma once

#include <string>
#include <string_view>

#include "engine/data/Fields.h"
#include "engine/data/Log.h"

// The compact JSON in which models, tables and server records are kept and sent.
class JsonUtils {
 public:
  enum class Formatting { None, Indented };

  template <class T>
  static std::string SerializeObject(const T& value) {
    return ToJson(value).Write();
  }
  template <class T>
  static std::string SerializeObject(const T& value, Formatting formatting) {
    std::string json = SerializeObject(value);
    return formatting == Formatting::Indented ? Indent(json) : json;
  }
  template <class T>
  static std::string TrySerializeObject(const T& value, const std::string& errorReturn) {
    try {
      return SerializeObject(value);
    } catch (const std::exception& error) {
      Log::Error(std::string("TrySerializeObject ") + error.what());
      return errorReturn;
    }
  }
  // Throws JsonError for text that is no JSON of that form.
  template <class T>
  static T DeserializeObject(std::string_view json) {
    return FromJson<T>(json);
  }

 private:
  static std::string Indent(std::string_view json);
};

// For containers that may be absent.
class DictionaryExtensions {
 public:
  template <class Container>
  static bool IsNullOrEmpty(const Container* container) {
    return !container || std::empty(*container);
  }
};
