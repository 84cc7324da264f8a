#pragma once

#include "Game/Board/Look.h"

namespace Engine {
class Application;
class ISpriteSource;
}

namespace Game::Core::inline Context {
struct LogicDataContext;
}

namespace Game::Services::Analytics {
struct GameplayAnalyticsProvider;
}

namespace Game::Services::Audio {
class AudioSourceManager;
}

namespace Game::Services::Configuration {
struct GameplayRemoteConfigs;
}

namespace Game::Services::Saves {
struct UserData;
}

namespace Game::Services::Windows {
struct IGameWindowView;
struct GameplayWindowParameters;
}

namespace Game::Board {

using Services::Windows::GameplayWindowParameters;
using Services::Windows::IGameWindowView;

struct GameplaySignals;
class ICascadeEventStatus;
class MissedValidMoveHintService;

struct BoardContext {
    Engine::Application& application;
    const Core::LogicDataContext& logic;
    const Engine::ISpriteSource& pictures;  // sprites for the level's picture cards
    IGameWindowView& window;
    GameplaySignals& signals;
    Services::Audio::AudioSourceManager& audio;
    const Services::Configuration::GameplayRemoteConfigs& configuration;
    MissedValidMoveHintService& missedValidMoveHints;
    const Services::Saves::UserData* user = nullptr;  // if null, the streak and booster tutorials are skipped
    Look look = Look::Classic;

    // Optional. Without `cascadeEvent`, the board shows no event tokens. Without `analytics`, it sends no analytics.
    const ICascadeEventStatus* cascadeEvent = nullptr;
    const Services::Analytics::GameplayAnalyticsProvider* analytics = nullptr;
};

}
