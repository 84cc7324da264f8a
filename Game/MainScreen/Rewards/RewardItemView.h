#pragma once

#include "Engine/Interface/Label.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Reference.h"
#include "Game/Services/Interface/Windows/Contracts/RewardResolveContext.h"

namespace Game::MainScreen {

// A flying reward on the main screen, with its icon and amount. The IMainFlowRewardResolveAnimation of the same object
// moves it. Without such an animation, the reward shrinks and disappears.
class RewardItemView : public Engine::Component, public Services::Windows::IMainRewardItemView {
public:
    static constexpr bool NeedsPlace = true;
    explicit RewardItemView(Engine::Tweens& tweens) : m_tweens(tweens) {}

    Engine::Reference<Engine::CanvasGroup> canvasGroup;
    Engine::Reference<Engine::Object> root;
    Engine::Reference<Engine::Object> amountRoot;
    Engine::Reference<Engine::Label> amountText;
    RECORD(RewardItemView);

    void SetData(Services::Rewards::RewardType type, int32_t amount) override;
    Services::Rewards::RewardType Type() const override { return m_type; }
    Engine::Area& RectTransform() override { return *Root().Get<Engine::Area>(); }
    Engine::CanvasGroup* CanvasGroup() override { return canvasGroup.Get(); }
    Engine::Object& Root() override { return root ? *root : Owner(); }

    Engine::Task<> ResolveAsync(const Services::Windows::MainFlowRewardResolveContext& context) override;
    void Consume() override;

private:
    Engine::Tweens& m_tweens;
    Services::Rewards::RewardType m_type{};
};

}
