#pragma once

#include <optional>

#include "Game/Board/Animations/AnimationBuilders.h"
#include "Game/Board/Table/Tabletop.h"
#include "Game/Core/Systems/CoreSystem.h"

namespace Game::Services::Configuration {
struct CoreVisualFeedbackConfig;
}

namespace Game::Board {

// Praises the player: with an emoji beside a well-placed card, a bubble when the last free home slot is filled, and a
// banner for a completed category.
class FeedbackViewSystem : public Core::CoreSystem {
public:
    // `showsBefore`: how often the player was praised in this level before it was left and resumed.
    FeedbackViewSystem(const Core::LogicWorld& logicWorld, ViewWorld& viewWorld, Tabletop& table, AnimationScope animations,
                       const Services::Configuration::CoreVisualFeedbackConfig& config, Engine::Tweens& tweens,
                       Engine::Templates& templates, int32_t showsBefore);

    void Initialize() override;
    void ProcessQueue() override;
    void ProcessFrame() override;
    void Destroy() override;

private:
    using Shows = std::vector<Engine::Handle<Engine::Object>>;

    bool FindCompletedCategory();
    std::optional<AnnouncerType> PraiseFor(const Core::CardEventData& completedCategory) const;
    bool FindFullFoundations();
    bool FindGoodPlacement();
    bool IsGoodPlacement(const Core::CardEventData& placement) const;
    void Choose(FeedbackToShow feedback, const Core::CardEventData& reason);
    bool IsAllHomeSlotsFilled() const;

    void ShowEmoji();
    void ShowBubble();
    void ShowAnnouncer();
    Engine::Handle<Engine::Object> GetFeedbackAnchor() const;
    void PlayRandomFeedback(Shows& shows, uint8_t& cursor, Engine::Handle<Engine::Object> anchor);
    void PlayFeedback(Engine::Object& show);

    FeedbackStateEntity& State() { return m_viewWorld.feedbackStateEntity.Ref(); }
    const FeedbackStateEntity& State() const { return m_viewWorld.feedbackStateEntity.Ref(); }

    const Core::LogicWorld& m_world;
    ViewWorld& m_viewWorld;
    Tabletop& m_table;
    AnimationScope m_animations;
    const Services::Configuration::CoreVisualFeedbackConfig& m_config;
    Engine::Tweens& m_tweens;
    Engine::Templates& m_templates;
    int32_t m_showsBefore;
    Engine::Handle<Engine::Object> m_root;
};

}
