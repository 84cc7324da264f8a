#include "Game/SingleLevel/GameplayWindow.h"

#include "Game/Board/Table/BoardView.h"
#include "Game/Services/Audio/AudioSourceManager.h"
#include "Game/Services/Audio/IAudioService.h"
#include "Game/Services/LayerCommunication/Events.h"
#include "Game/Services/Levels/LevelFlowEvents.h"
#include "Game/Services/TopBar/HoodAccessService.h"
#include "Game/Services/Windows/Window.h"
#include "Game/Services/Windows/WindowsNames.h"
#include "Game/SingleLevel/PlainGameWindow.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::SingleLevel {

using namespace Services::LayerCommunication;
using namespace Services::Levels;
using Velmora::Layers::LayerCommunicatorService;

namespace {

struct IGameplayView : IContract {
    virtual PlainGameWindow& Window() = 0;
    Signal<> HomePressed;
};

class GameplayView : public WindowView, public IGameplayView {
    PlainGameWindow& Window() override { return *m_window; }
    Control<PlainGameWindow> m_window{this, "Level"};
    Control<Button> m_home{this, "Home", HomePressed};
};

// Tells the level what the player wants, and the player how the level has ended.
class GameplayPresenter : public Presenter<IGameplayView> {
    using Presenter::Presenter;

    void Initialize() override {
        KeepWhileOpen(Get<Services::TopBar::HoodAccessService>().AccessFrom(WindowsNames::GameplayWindow));
        Hear<GameWindowView>([this](const auto& asked) { asked.gameplayWindowView(View().Window()); });
        Hear<GameplayControllerStateEvent>([this](const auto&) { Show(PlainGameWindow::Result::Won, "Level/Won"); });
        Hear<GameplayControllerLoseEvent>([this](const auto& lost) {
            if (lost.reason == Core::LoseReason::StepsOver) {
                Run(Windows().ShowAsync(Resolve(GameWindowsNames::LoseWindow), LoseScreenPayload{lost.cardsLeftAmount}));
            } else {
                Run(Windows().ShowAsync(Resolve(GameWindowsNames::NoMovesPopupV2), NoMovesPayload{}));
            }
        });
        On(View().Window().againPressed, [this] { Wish(GameplayState::TryAgain); });
        On(View().Window().nextPressed, [this] { Wish(m_isWon ? GameplayState::NextLevel : GameplayState::TryAgain); });
        On(View().Window().stepsChanged, [this](int steps) {
            m_steps = steps;
            PlayBackgroundMusic();
        });
        KeepWhileOpen(Get<Services::Audio::IAudioService>().MusicStateChanged.Subscribe([this](bool isOn) {
            if (isOn) PlayBackgroundMusic();
        }));
        On(View().HomePressed, [this] { Wish(GameplayState::Home); });
        On(View().Window().jokerPlaced, [this](Engine::Vector2 pixels) { PlaceJoker(pixels); });
    }

    // The last moves have a music of their own.
    void PlayBackgroundMusic() {
        using enum Services::Audio::AudioClipType;
        auto& audio = Get<Services::Audio::AudioSourceManager>();
        if (m_steps == 0) return audio.StopMusicFade();
        audio.PlayMusic(m_steps >= 1 && m_steps <= 5 ? LastMovesBackgroundMusic : InGameBackgroundMusic);
    }

    template <class Event>
    void Hear(std::function<void(const Event&)> answer) {
        KeepWhileOpen(m_layers.Subscribe<Event>(std::move(answer)));
    }

    void Show(PlainGameWindow::Result result, std::string_view key) {
        m_isWon = result == PlainGameWindow::Result::Won;
        View().Window().ShowResult(result, key);
    }

    void Wish(GameplayState state) {
        View().Window().BeginAnew();
        m_layers.Send(GameplayUIStateEvent{
            state, m_isWon ? Services::Levels::TriggerSource::WinPopup : Services::Levels::TriggerSource::Gameplay});
        m_isWon = false;
    }

    // Onto the stack that lies nearest.
    void PlaceJoker(Engine::Vector2 pixels) {
        std::optional<int32_t> nearest;
        m_layers.Send(WildJokerSelectionPopupUpdateEvent{
            .popupActive = true, .onPopupActive = [&](Engine::Object& playStacks, const auto& stacks) {
                const auto* board = playStacks.GetInParents<Board::BoardView>();
                if (!board) return;
                const float x = board->camera->ToWorld(pixels).x;
                float distance = std::numeric_limits<float>::max();
                for (const auto& stack : stacks) {
                    const float away = std::abs(stack.position.x - x);
                    if (away >= distance) continue;
                    distance = away;
                    nearest = stack.index;
                }
            }});
        m_layers.Send(WildJokerSelectionPopupUpdateEvent{.popupActive = false});
        if (nearest) View().Window().onWildJokerUsed.Fire(*nearest);
    }

    LayerCommunicatorService& m_layers = Get();
    bool m_isWon = false;
    int m_steps = -1;
};

}

void InstallGameplayWindow(Engine::Container& container) {
    Velmora::Windows::WindowsBuilder(container)
        .RegisterPresenter<GameplayPresenter, GameplayView>()
        .As(WindowsNames::GameplayWindow)
        .WithReference("SingleLevel/GameplayWindow");
}

}
