#pragma once

#include "Game/Board/World/ViewWorld.h"
#include "Game/Core/Context/InGameStreakConfig.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"
#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"

namespace Game::Board {

using Services::Windows::IInGameStreakView;
using Services::Windows::InGameStreakBar;

// Shows the streak of good moves that the rules count.
class InGameStreakViewSystem : public Core::CoreSystem {
public:
    InGameStreakViewSystem(Core::LogicWorld& logicWorld, const ViewWorld& viewWorld, const Core::InGameStreakConfig& config,
                           IInGameStreakView& view)
        : m_world(logicWorld), m_viewWorld(viewWorld), m_config(config), m_view(view) {}

    void Initialize() override {}
    void ProcessQueue() override;
    void Destroy() override { m_view.ResetInGameStreakView(); }

private:
    void ShowChange(const Core::CardEventData& change);
    InGameStreakBar BarOf(int stage, int filled) const;

    Core::LogicWorld& m_world;
    const ViewWorld& m_viewWorld;
    const Core::InGameStreakConfig& m_config;
    IInGameStreakView& m_view;
};

}
