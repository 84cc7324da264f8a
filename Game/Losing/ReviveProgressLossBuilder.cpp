#include "Game/Losing/ReviveProgressLossBuilder.h"

#include "Game/Board/Events/ICascadeEventStatus.h"
#include "Game/Services/Interface/LiveOps/ChestPictures.h"
#include "Game/Services/Interface/LiveOps/ILavaQuestFacade.h"
#include "Game/Services/Interface/LiveOps/IWinStreakService.h"

namespace Game::Losing {

using Services::Windows::AreYouSureProgressLossData;
using enum Services::Windows::AreYouSureProgressDataType;

static std::string Ratio(int32_t part, int32_t whole) { return std::to_string(part) + "/" + std::to_string(whole); }

std::vector<AreYouSureProgressLossData> ReviveProgressLossBuilder::Build() {
    using namespace Services::LiveOps;
    std::vector<AreYouSureProgressLossData> losses;
    if (const auto& streak = Get<IWinStreakService>(); streak.ShouldPreventStreakLoss()) {
        const auto stage = streak.FirstUnclaimedStageProgressInfo();
        losses.push_back({WinStreakEvent, Ratio(stage.resourceInfo.currentProgress, stage.resourceInfo.maxProgress),
                          ChestPicture(stage.chestID)});
    }
    if (const auto* cascade = Engine::ServiceUser::Services().Try<Board::ICascadeEventStatus>();
        cascade && cascade->ShouldPreventTokenLoss()) {
        losses.push_back({CascadeEvents, std::to_string(cascade->GetActiveEventContext().activeLevelProgress)});
    }
    if (const auto* quest = Engine::ServiceUser::Services().Try<ILavaQuestFacade>();
        quest && quest->EventState() == LavaQuestEventState::RunActive) {
        losses.push_back({LavaQuestEvent, Ratio(quest->PassedSteps(), quest->CurrentEventMaxSteps())});
    }
    return losses;
}

}
