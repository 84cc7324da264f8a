#include "Game/Services/Connections/Notifications/NotificationContent.h"

#include <algorithm>
#include <stdexcept>

#include "Engine/Files/Files.h"
#include "Engine/Json/JsonComments.h"
#include "Engine/Records/RecordJson.h"

namespace Game::Services::Notifications {

RECORD_MEMBERS(LocalNotificationsContent, "Game.Services.Notifications.LocalNotificationsContent", id, titleEmoji, titleKey,
               bodyEmoji, bodyKey, invitesToLevels)
RECORD_MEMBERS(LocalNotificationsContentConfig, "Game.Services.Notifications.LocalNotificationsContentConfig", contents)

static constexpr const char* ContentFile = "Assets/Settings/LocalNotificationsContentConfig.json";

std::string_view EmojiOf(EmojiType type) {
    // In the order of EmojiType.
    static constexpr std::string_view Emojis[] = {
        "✨", "🧩", "🧠", "💡", "🥺", "🃏", "☕", "📚", "💪", "😢", "😶‍🌫️", "🤑", "💰", "✨", "🔑", "🔥",
        "⏳", "⚡", "🏁", "🏆", "❤️",  "🎁️", "👑", "⛏️",  "💎", "🎂"};
    static_assert(std::size(Emojis) == NamesOf(static_cast<EmojiType*>(nullptr)).size());
    const auto index = static_cast<size_t>(type);
    return Emojis[index < std::size(Emojis) ? index : 0];
}

const LocalNotificationsContent* LocalNotificationsContentConfig::Find(std::string_view id) const {
    const auto found = std::ranges::find(contents, id, &LocalNotificationsContent::id);
    return found == contents.end() ? nullptr : &*found;
}

LocalNotificationsContentConfig ReadNotificationsContent() {
    LocalNotificationsContentConfig content;
    const std::string text = Engine::Files::Read(ContentFile).value_or("");
    if (const auto fault = Engine::OverwriteFromJson(content, Engine::WithoutComments(text))) {
        throw std::runtime_error(std::string(ContentFile) + ": " + *fault);
    }
    return content;
}

}
