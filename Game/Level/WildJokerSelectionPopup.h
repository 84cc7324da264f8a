#pragma once

#include "Engine/Scene/Camera.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Services/Player/Boosters/BoosterService.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::Level {

struct IWildJokerSelectionPopupView : IContract {
    Signal<int32_t> StackPressed;  // with its index
    Signal<> ClosePressed;
    // Lays a button over each stack.
    virtual void ShowStacks(const std::vector<WildJokerSelectionPlayStackData>& stacks, const Engine::Camera& camera) = 0;
    virtual void SetClosable(bool isClosable) = 0;
};

class WildJokerSelectionPopupView : public WindowView, public IWildJokerSelectionPopupView {
    void ShowStacks(const std::vector<WildJokerSelectionPlayStackData>& stacks, const Engine::Camera& camera) override;
    void SetClosable(bool isClosable) override { m_closeButton->SetActive(isClosable); }

    Control<Button> m_close{this, "Close", ClosePressed, Blocked::DuringShow};
    Control<Object> m_closeButton{this, "Close"};
    Control<Object> m_stacks{this, "Stacks"};
};

// The player plays a joker and chooses the stack for it. The stacks that can take it stand out from the board meanwhile, and
// the joker is spent with the choice.
class WildJokerSelectionPopupPresenter : public Presenter<IWildJokerSelectionPopupView, WildJokerSelectionPopupPayload> {
    using Presenter::Presenter;

    static constexpr const char* CardSelectionSortingLayerName = "CardSelection";

    void Initialize() override;
    void Release() override { SetSelectionSorting(false); }

    void ShowStacks(Object& playStacks, const std::vector<WildJokerSelectionPlayStackData>& stacks);
    void SetSelectionSorting(bool isActive);
    bool CanClose() const;

    Task<> OnStackPressed(int32_t index);
    Task<> OnClosePressed();
    Task<> PlayFeedbackAndClose(Services::LayerCommunication::WildJokerSelectionPopupUpdateEvent result);

    Velmora::Layers::LayerCommunicatorService& m_layers = Get();
    Services::Saves::UserDataService& m_userData = Get();
    std::vector<WildJokerSelectionPlayStackData> m_stacks;
    Engine::Handle<Object> m_playStacks;  // of the board
    Engine::Handle<Object> m_shade;       // over all that can't be chosen
    bool m_isClosing = false;
};

}
