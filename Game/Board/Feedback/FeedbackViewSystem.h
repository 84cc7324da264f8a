#pragma once

#include <optional>

#include "Game/Board/Animations/AnimationBuilders.h"
#include "Game/Board/Table/Tabletop.h"
#include "Game/Core/Systems/CoreSystem.h"

namespace Game::Services::Configuration {
struct CoreVisualFeedbackConfig;
}

namespace Game::Board {

// Praises the player: an emoji beside a card that was placed well, a bubble when the last free place for a category is
// taken, and a banner when a category is complete. Only the best that happens in a frame is shown.
class FeedbackViewSystem : public Core::CoreSystem {
public:
    // `showsBefore` is how often the player has been praised before this level was left and taken up again.
    FeedbackViewSystem(const Core::LogicWorld& logicWorld, ViewWorld& viewWorld, Tabletop& table, AnimationScope animations,
                       const Services::Configuration::CoreVisualFeedbackConfig& config, Engine::Tweens& tweens,
                       Engine::Templates& templates, int32_t showsBefore);

    void Initialize() override;
    void ProcessQueue() override;
    void ProcessFrame() override;
    void Destroy() override;

private:
    using Shows = std::vector<Engine::Handle<Engine::Object>>;

    // What deserves praise.
    bool FindCompletedCategory();
    std::optional<AnnouncerType> PraiseFor(const Core::CardEventData& completedCategory) const;
    bool FindFullFoundations();
    bool FindGoodPlacement();
    bool IsGoodPlacement(const Core::CardEventData& placement) const;
    void Choose(FeedbackToShow feedback, const Core::CardEventData& reason);
    bool IsAllHomeSlotsFilled() const;

    // How it is shown.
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
