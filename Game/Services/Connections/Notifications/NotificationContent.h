#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"

namespace Game::Services::Notifications {

enum class EmojiType : int32_t {
    Default,
    Puzzle,
    Brain,
    Idea,
    Pleading,
    Joker,
    Coffee,
    Books,
    Muscle,
    Sad,
    Clouds,
    MoneyFace,
    MoneyBag,
    Sparkles,
    Key,
    Fire,
    SandClock,
    Lightning,
    FinishLine,
    Prize,
    Heart,
    Gift,
    Crown,
    Shovel,
    Gem,
    Cake
};
ENUM_NAMES(EmojiType, Default, Puzzle, Brain, Idea, Pleading, Joker, Coffee, Books, Muscle, Sad, Clouds, MoneyFace, MoneyBag,
           Sparkles, Key, Fire, SandClock, Lightning, FinishLine, Prize, Heart, Gift, Crown, Shovel, Gem, Cake)

std::string_view EmojiOf(EmojiType type);

struct LocalNotificationsContent {
    std::string id;
    EmojiType titleEmoji = EmojiType::Default;
    std::string titleKey;
    EmojiType bodyEmoji = EmojiType::Default;
    std::string bodyKey;
    bool invitesToLevels = false;  // players who have won all levels don't get this text
    RECORD(LocalNotificationsContent);
};

struct LocalNotificationsContentConfig {
    std::vector<LocalNotificationsContent> contents;
    RECORD(LocalNotificationsContentConfig);

    const LocalNotificationsContent* Find(std::string_view id) const;
};

// Reads Assets/Settings/LocalNotificationsContentConfig.json. Throws std::runtime_error if the file is missing or
// invalid.
LocalNotificationsContentConfig ReadNotificationsContent();

}
