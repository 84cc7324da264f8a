#include "Game/Session/MainFlow.h"

#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Modules/Input/BlockableInput.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::Session {

using Engine::Task;

bool MainFlowAvailabilityService::IsEnabled() const {
    const auto& config = Get<Services::Configuration::ApplicationConfig>();
    const int32_t level = Get<Services::Saves::UserDataService>().Data<Services::Saves::UserProgressData>().currentLevel;
    return config.mainScreenFlowEnable && level >= config.mainScreenFlowMinLevel;
}

void MainFlowPopupsOrchestrator::Initialize() {
    std::ranges::stable_sort(m_popups, {}, [this](const IFeatureMainFlowPopup* popup) {
        return std::tuple(popup->Category(), m_liveOpsPopupsConfig.GetPriority(popup->Id()), popup->Id());
    });
}

Task<bool> MainFlowPopupsOrchestrator::IsDue(IFeatureMainFlowPopup& popup) {
    auto& frame = Get<Engine::Frame>();
    auto answer = popup.NeedShowAsync();
    const double end = frame.Time(Engine::TimeKind::Unscaled) + IsDueTimeout;
    if (!answer.IsDone()) {
        co_await frame.Until([&] { return answer.IsDone() || frame.Time(Engine::TimeKind::Unscaled) >= end; });
    }
    co_return (answer.IsDone() && answer.Status() == Engine::TaskStatus::Succeeded && answer.Take());
}

Task<> MainFlowPopupsOrchestrator::UntilWindowOpens(std::vector<std::string> openWindows,
                                                    const Task<PopupShowResult>& showing) {
    constexpr double Longest = 5;
    auto& frame = Get<Engine::Frame>();
    const auto& windows = Get<Velmora::Windows::WindowsService>();
    const double end = frame.Time(Engine::TimeKind::Unscaled) + Longest;
    co_await frame.Until([&] {
        // The previous popup may still be closing, so the number of windows does not tell whether a new one has opened.
        const auto before = std::exchange(openWindows, windows.OpenWindows());
        const bool hasNew =
            std::ranges::any_of(openWindows, [&](const auto& id) { return !std::ranges::count(before, id); });
        return hasNew || showing.IsDone() || frame.Time(Engine::TimeKind::Unscaled) >= end;
    });
}

Task<bool> MainFlowPopupsOrchestrator::ShowAsync(double pause) {
    const int32_t most = m_liveOpsPopupsConfig.maxPopupsPerSession;
    int32_t shown = 0;
    bool hasShownAny = false;
    // Each popup is asked only once whether it is due. A popup that becomes due after that opens when the player comes
    // to the main screen the next time. The same holds for a popup that joins meanwhile.
    for (IFeatureMainFlowPopup* popup : std::vector(m_popups)) {
        if (shown >= most) break;
        if (!co_await IsDue(*popup)) continue;
        if (pause > 0) co_await Get<Engine::Frame>().Seconds(std::exchange(pause, 0));
        auto openWindows = Get<Velmora::Windows::WindowsService>().OpenWindows();
        auto showing = m_showing.Join(popup->ShowAsync());
        // The button that buys an offer may appear where "Play" was. Taps that were meant for "Play" must not buy the
        // offer.
        const auto seeing =
            Get<Velmora::Input::BlockableInput>().BlockWhileAppearing(UntilWindowOpens(std::move(openWindows), showing));
        co_await showing.Settled();
        const auto result = showing.Status() == Engine::TaskStatus::Succeeded ? showing.Take() : PopupShowResult::Skip;
        hasShownAny |= result != PopupShowResult::Skip;
        if (result == PopupShowResult::Stop) break;
        if (result == PopupShowResult::Shown) ++shown;
    }
    co_return hasShownAny;
}

Task<bool> MainFlowPopupsOrchestrator::HasPopupsToShow() {
    if (m_liveOpsPopupsConfig.maxPopupsPerSession <= 0) co_return false;
    for (IFeatureMainFlowPopup* popup : std::vector(m_popups)) {
        if (co_await IsDue(*popup)) co_return true;
    }
    co_return false;
}

}
