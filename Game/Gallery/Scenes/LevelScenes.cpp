#include "Game/Gallery/Scenes/LevelScenes.h"

#include "Game/Board/Table/BoardView.h"
#include "Game/Gallery/WindowStage.h"
#include "Game/Services/Content/Levels/ShippedLevels.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/SingleLevel/LevelInPlay.h"
#include "Modules/Layers/LayerCommunicatorService.h"

namespace Game::Gallery::inline Scenes {

using Services::Boosters::BoosterState;
using Services::LayerCommunication::WildJokerSelectionPopupUpdateEvent;

namespace {

class LevelOnShow {
public:
    LevelOnShow(Engine::Application& application, Board::Look look, std::function<void(LevelOnShow&)> state)
        : m_stage(application), m_telling(application.frame.Errors()) {
        const auto& entry = m_levels.Find("28");
        auto [read, pictures] = m_levels.Read(entry);
        m_level = std::make_unique<SingleLevel::LevelInPlay>(application, m_audio, m_levels.Prepare(read, entry),
                                                             std::move(pictures), look);
        m_telling.Run([this, &application, state = std::move(state)]() -> Engine::Task<> {
            co_await application.frame.Seconds(SecondsToDeal);
            state(*this);
        });
    }

    Services::Windows::IGameWindowView& Window() { return m_level->Window(); }

    void ChooseStack() {
        auto& layers = m_stage.Services().Get<Velmora::Layers::LayerCommunicatorService>();
        m_asked = layers.Subscribe<WildJokerSelectionPopupUpdateEvent>([this](const auto& event) {
            Window().SetWildJokerSelectionButtonState(event.popupActive);
            m_level->Signals().onActivateWildJokerSelection.Fire(
                event.popupActive,
                [&](Board::BoardView& board, const std::vector<Board::WildJokerSelectionPlayStackData>& stacks) {
                    if (event.onPopupActive) event.onPopupActive(*board.playStacks, stacks);
                });
        });
        m_stage.Open(Services::Windows::GameWindowsNames::WildJokerSelectionPopup);
    }

private:
    static constexpr double SecondsToDeal = 2;

    WindowStage m_stage;
    Services::Levels::ShippedLevels m_levels{"en"};
    Engine::Sound::Mixer m_mixer;
    Services::Audio::AudioSourceManager m_audio{m_mixer};
    std::unique_ptr<SingleLevel::LevelInPlay> m_level;
    Engine::Subscription m_asked;
    Engine::TaskScope m_telling;
};

void Show(std::vector<Scene>& scenes, const std::string& name, const std::string& about,
          const std::function<void(LevelOnShow&)>& state) {
    for (const Board::Look look : {Board::Look::Classic, Board::Look::New}) {
        scenes.push_back({name + " " + Board::NameOf(look),
                          [=](Engine::Application& application) -> std::shared_ptr<void> {
                              return std::make_shared<LevelOnShow>(application, look, state);
                          },
                          about});
    }
}

}

std::vector<Scene> LevelScreenScenes() {
    std::vector<Scene> scenes;
    Show(scenes, "Level/Empty boosters", "Boosters that have run out: two show a price, one is loading an ad",
         [](LevelOnShow& level) {
             level.Window().SetBoosterPrices(300, 250, 300);
             level.Window().SetHintCount(0, BoosterState::Coins);
             level.Window().SetUndoCount(0, true, BoosterState::Rewarded);
             level.Window().SetWildJokerCount(0, BoosterState::Coins);
             level.Window().SetAdsLoadingState(Core::BoosterType::Undo, true);
             level.Window().SetDescriptionText("MoveHints/WordToHome", Services::Windows::Description::Tutorial);
             level.Window().SetSteps(4);
         });
    Show(scenes, "Level/First joker", "A hand points at the joker button", [](LevelOnShow& level) {
        level.Window().SetWildJokerCount(1, BoosterState::Available);
        level.Window().WildJokerTutorial(true);
    });
    Show(scenes, "Level/Joker's stack", "The player chooses a stack for a joker",
         [](LevelOnShow& level) { level.ChooseStack(); });
    return scenes;
}

}
