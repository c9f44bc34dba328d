#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/object/Action.h"
#include "game/data/OfPlayer.h"
#include "game/social/chat/ChatGiftCodeData.h"
#include "game/social/chat/MsgChatData.h"

// What the team's chat and other features share, and the translation of what others write.
class ChatManager {
 public:
  static constexpr int CHAT_DEFAULT_STICKER_EXAMPLE_MSG = 9999;  // the sticker_cate of ready-made messages

  static inline bool isShowSuggestTeam = false;  // in this run the player was asked to join a team
  OF_PLAYER(isShowSuggestTeam);

  // For a chat with public rooms and gift codes. The team's chat has neither, so these stay as they begin.
  static inline std::string globalTopicId, countryTopicId, currentTopicName, currentTopicId;
  static inline bool isChatDisabled = false, canClaimGiftCode = false;
  static inline std::optional<ChatGiftCodeData> currentGiftCode;
  static bool HasGiftCode() { return false; }
  static std::vector<MsgChatPtr> GetListChatFormatDate() { return {}; }

  // Into the other language; without a text if it failed, and not at all if nobody could be reached.
  static void TranslateText(const std::string& text, const std::string& from, const std::string& to,
                            Action<const std::string&> onTranslated);
  // Of the device's language, in two capitals. Some are the older of two codes.
  static std::string Get2LetterISOCodeFromSystemLanguage();
  static std::string ChatLanguageSetting() { return Get2LetterISOCodeFromSystemLanguage(); }
};
