/*
 * Translates chat text through the web address in APIConstants, or through the game server if that
 * address is empty or its reply can't be read. The game server's failures arrive as an empty text,
 * so its callers need only one callback. The device's language is turned into a code by its place
 * in a table.
 */
#include "game/social/ChatManager.h"

#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "game/server/requests/APIConstants.h"
#include "game/server/requests/APIHandler.h"
#include "game/social/chat/ChatRequests.h"

static void AskGameServer(const std::string& text, const std::string& from, const std::string& to,
                          const Action<const std::string&>& onTranslated) {
  APIHandler::Instance().Send(
      APIGetTranslate(text, from, to),
      [=](const APIGetTextTranslateResult& reply) {
        onTranslated(reply.IsSucessRequest() ? reply.text : "");
      },
      {.onFailed = [=](int64_t, const std::string&) { onTranslated(""); }, .showIndicator = true});
}

void ChatManager::TranslateText(const std::string& text, const std::string& from, const std::string& to,
                                Action<const std::string&> onTranslated) {
  if (APIConstants::TRANSLATE_URL.empty()) return AskGameServer(text, from, to, onTranslated);
  std::string url =
      APIConstants::TRANSLATE_URL + "?client=gtx&sl=" + from + "&tl=" + to + "&dt=t&q=" + Http::Escape(text);
  Http::Get(url, [=](const HttpReply& reply) {
    if (!reply.IsOk()) return;
    // [[["the translation", ...
    constexpr size_t kStart = 4;
    // The text starts after the four characters [[[" and runs to the next quote: for [[["Hola"
    // that is 4 to 8, so four letters are taken.
    size_t end = reply.body.find('"', kStart);
    if (reply.body.size() <= kStart || end == reply.body.npos)
      return AskGameServer(text, from, to, onTranslated);
    onTranslated(reply.body.substr(kStart, end - kStart));
  });
}

std::string ChatManager::Get2LetterISOCodeFromSystemLanguage() {
  static constexpr std::string_view kCodes =
      "AFAREUBYBGCAZHCSDANLENETFOFIFRDEELIWHUISINITJAKOLVLTNOPLPTRORUSHSKSLESSVTHTRUKVI";
  // Two letters for each language, in the order of the enum: number 10 reads at 20 and gives EN.
  // Numbers past the table give EN too.
  size_t at = static_cast<size_t>(Device::Info().language) * 2;
  return std::string(at < kCodes.size() ? kCodes.substr(at, 2) : "EN");
}
