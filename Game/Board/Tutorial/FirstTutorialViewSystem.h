#pragma once

#include <optional>

#include "Game/Board/BoardContext.h"
#include "Game/Board/Hints/HintAnimation.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/TutorialWorld.h"

namespace Game::Board {

// Guides the player through the first level. The steps rely on the fixed card layout of that level.
class FirstTutorialViewSystem : public Core::CoreSystem {
public:
    FirstTutorialViewSystem(Core::LogicWorld& logicWorld, const ViewWorld& viewWorld, Core::TutorialWorld& tutorialWorld,
                            Tabletop& table, HintAnimation& hint, IGameWindowView& window)
        : m_world(logicWorld), m_viewWorld(viewWorld), m_tutorial(tutorialWorld), m_table(table), m_hint(hint),
          m_window(window) {}

    void Initialize() override;
    void ProcessQueue() override;
    void ProcessFrame() override;
    void Destroy() override { m_hint.Stop(); }

private:
    void PlayFirstMove();

    void ProcessPlacement(const Core::CardEventData& placement);
    void ProcessStockClick(bool isSuccessful);
    void ShowNextStep();
    void ShowTutorialStep(Core::TutorialStepEntity& step);
    void CompleteStep(uint16_t index);
    void Finish();

    uint16_t CurrentStep() const;
    std::optional<Core::ContainerHandle> FindTarget(const Core::TutorialStepEntity& step) const;

    Core::LogicWorld& m_world;
    const ViewWorld& m_viewWorld;
    Core::TutorialWorld& m_tutorial;
    Tabletop& m_table;
    HintAnimation& m_hint;
    IGameWindowView& m_window;
};

}
