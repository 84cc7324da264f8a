#pragma once

#include "Engine/Interface/Interface.h"
#include "Game/OldTown/MetaDisplayService.h"
#include "Game/OldTown/MetaService.h"
#include "Game/OldTown/Windows/MetaPopupView.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Game/Services/Interface/NavigationBar/NavigationBarPresence.h"
#include "Game/Services/Interface/NavigationBar/NavigationService.h"
#include "Game/Services/Interface/UiTokens/UiTokensService.h"
#include "Game/Services/Interface/Windows/PayloadParts.h"
#include "Modules/Input/BlockableInput.h"

namespace Game::OldTown {

// The common part of the presenters of the old town's windows.
template <class TContract>
class MetaPresenter : public Presenter<TContract> {
public:
    using Presenter<TContract>::Presenter;

    void Release() override { m_flow.Cancel(); }

protected:
    // Runs an animated sequence. Only one runs at a time: a new one cancels the previous one, and so does closing the
    // window.
    template <class Flow>
    Task<> PlayAsync(const char* message, Flow flow) {
        m_flow.Cancel();
        m_flow = Engine::CancellationSource();
        try {
            co_await flow(m_flow.Token());
        } catch (const std::exception& error) {
            m_logger.Error(message, LogTag, error.what());
        } catch (const Engine::Cancelled&) {
            m_logger.Error(message, LogTag, "cancelled");
        }
    }

    // Returns to the main screen. If there is a navigation bar, `m_navigation` has opened this window and must close
    // it. Without a bar, `CloseAsync` closes the window.
    Task<> LeaveAsync() {
        if (m_navigation) co_await m_navigation->CloseAsync();
        co_await this->CloseAsync();
    }
    Task<> GoToAsync(const Velmora::Windows::WindowId& page) {
        if (m_navigation) co_return co_await m_navigation->Navigate({.id = page.ToString()});
        co_await this->CloseAsync();
        co_await this->Windows().ShowAsync(this->Resolve(page));
    }

    struct Flight {
        const Object& from;
        const Object& to;
        int32_t count = 0;
        Services::Ui::TokensCount tokens = Services::Ui::TokensCount::Exact;
        std::function<Services::Ui::ScatterFlyToTargetInstanceDto()> lend;
        std::function<void()> onArrived = {};  // called for each object
    };
    Task<> FlyAsync(Flight flight, CancellationToken token) {
        Services::Ui::ScatterFlyToTargetAnimation animation(
            this->template Get<Engine::Tweens>(), this->template Get<Engine::Frame>(),
            [&screen = this->template Get<Engine::Interface>()] { return screen.WindowSize(); });
        co_await animation.Play({.startWorldPosition = flight.from.WorldPosition(),
                                 .targetWorldPosition = flight.to.WorldPosition(),
                                 .exactTokensCount = flight.count,
                                 .getAnimatingInstance = flight.lend,
                                 .onTokenArrived =
                                     [&](int32_t, int32_t) {
                                         m_audio.PlayClip(Services::Audio::AudioClipType::RewardSingle, 0.6f);
                                         if (flight.onArrived) flight.onArrived();
                                     },
                                 .config = this->View().AnimationConfig()},
                                flight.tokens, std::move(token));
    }

    Object& PlaceOf(std::string_view uiToken) const {
        Object* place = m_places ? m_places->Find(uiToken) : nullptr;
        if (!place) throw std::out_of_range("there is no UI token " + std::string(uiToken));
        return *place;
    }

    bool HasBar() const {
        return m_places && m_places->Find(WindowsConstants::UiTokens::NavigationBar_HomeButton) &&
               this->template Get<Services::NavigationBar::NavigationBarPresence>().Look().isShown;
    }

    MetaService& m_service = this->Get();
    IMetaStore& m_store = this->Get();
    Velmora::Logging::IGlobalLogger& m_logger = this->Get();
    Velmora::Input::BlockableInput& m_input = this->Get();

private:
    Services::Audio::AudioSourceManager& m_audio = this->Get();
    std::shared_ptr<Services::NavigationBar::NavigationActivity> m_navigation =
        this->template Get<Services::NavigationBar::NavigationService>().CurrentActivity();
    std::shared_ptr<Services::UiTokens::UiTokensActivity> m_places =
        this->template Get<Services::UiTokens::UiTokensService>().CurrentActivity();
    Engine::CancellationSource m_flow;
    Engine::DisposableAction m_countedStars = this->template Get<MetaDisplayService>().ShowStarsInCounter();
};

}
