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

// What the board of a level is given. All of it outlives the level.
struct BoardContext {
    Engine::Application& application;
    const Core::LogicDataContext& logic;
    const Engine::ISpriteSource& pictures;  // of the level's cards
    IGameWindowView& window;
    GameplaySignals& signals;
    Services::Audio::AudioSourceManager& audio;
    const Services::Configuration::GameplayRemoteConfigs& configuration;
    MissedValidMoveHintService& missedValidMoveHints;
    const Services::Saves::UserData* user = nullptr;  // without one, nothing has to be explained to anybody
    Look look = Look::Classic;

    // What is not there is not shown, or told.
    const ICascadeEventStatus* cascadeEvent = nullptr;
    const Services::Analytics::GameplayAnalyticsProvider* analytics = nullptr;
};

}
