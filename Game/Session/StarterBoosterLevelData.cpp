#include "Game/Session/StarterBoosterLevelData.h"

#include "Game/Core/Levels/RandomSource.h"
#include "Game/Services/Content/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/Foundation/Configuration/IUiVariantConfig.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/Records/StarterBoosters.h"

namespace Game::Session {

using Core::BoosterType;
using Core::MagnetSearchSequence;
using Core::StarterBoosterLevelRuntimeData;
using Core::Levels::LevelSaveDto;
using Services::Rewards::RewardType;

std::optional<MagnetSearchSequence> StarterBoosterLevelDataService::CurrentSearchSequence() const {
    const auto* sequence = m_boosters.GetMagnetSearchSequence(LevelNumber());
    return sequence ? std::optional(*sequence) : std::nullopt;
}

StarterBoosterLevelRuntimeData StarterBoosterLevelDataService::BuildNewLevelData() const {
    const auto& chosen = m_userData.Data<Services::Saves::PendingStarterBoosterSelectionData>();
    return {
        .isMagnetAvailable = chosen.isMagnetSelected && m_boosters.IsBoosterAvailable(BoosterType::Magnet, LevelNumber()),
        .isHammerAvailable = chosen.isHammerSelected && m_boosters.IsBoosterAvailable(BoosterType::Hammer, LevelNumber()),
        .shouldSpendMove = m_boosters.ShouldSpendMoveOnBooster(),
        .placementSeed = static_cast<uint32_t>(Core::Levels::RandomSource::GetRandomSeed()),
        .magnetSearchSequence = CurrentSearchSequence(),
        .boostersOrdered = m_boosters.GetBoostersOrdered()};
}

StarterBoosterLevelRuntimeData StarterBoosterLevelDataService::CreateSavedLevelData(const Core::Levels::LevelDto& level,
                                                                                    const LevelSaveDto& save) const {
    const auto has = [&](Core::CardType type) {
        return std::ranges::find(level.layout.allCards, type, &Core::Levels::CardDto::cardType) !=
               level.layout.allCards.end();
    };
    const bool hasMagnet = has(Core::CardType::Magnet);
    const bool hasHammer = has(Core::CardType::Hammer);
    if (!hasMagnet && !hasHammer && !m_boosters.IsAnyBoosterAvailable(LevelNumber())) return {};
    return {.isMagnetAvailable = hasMagnet,
            .isHammerAvailable = hasHammer,
            .shouldSpendMove = ResolveStarterBoosterSpendMove(save),
            .magnetSearchSequence = ResolveSavedMagnetSearchSequence(save, hasMagnet),
            .boostersOrdered = m_boosters.GetBoostersOrdered()};
}

bool StarterBoosterLevelDataService::ResolveStarterBoosterSpendMove(const LevelSaveDto& save) const {
    const auto& saved = save.starterBoosters;
    const bool saysAnything =
        saved.isMagnetAvailable || saved.isHammerAvailable || saved.shouldSpendMove || saved.magnetSearchSequence;
    return saysAnything ? saved.shouldSpendMove : m_boosters.ShouldSpendMoveOnBooster();
}

std::optional<MagnetSearchSequence> StarterBoosterLevelDataService::ResolveSavedMagnetSearchSequence(
    const LevelSaveDto& save, bool hasMagnetCard) const {
    if (save.starterBoosters.magnetSearchSequence) return save.starterBoosters.magnetSearchSequence;
    return hasMagnetCard ? CurrentSearchSequence() : std::nullopt;
}

void StarterBoosterConsumer::ConsumeSelected() {
    auto& chosen = m_userData.Data<Services::Saves::PendingStarterBoosterSelectionData>();
    const bool hasMagnet = TryConsumeSelectedStarterBooster(chosen.isMagnetSelected, BoosterType::Magnet,
                                                            chosen.magnetSelectedSource.value_or(""));
    const bool hasHammer = TryConsumeSelectedStarterBooster(chosen.isHammerSelected, BoosterType::Hammer,
                                                            chosen.hammerSelectedSource.value_or(""));
    Get<Services::Levels::Progress::LevelSaveProgressService>().SetStarterBoosterSelection(hasHammer, hasMagnet);
    if (Get<Services::Configuration::IUiVariantConfig>().UseNewUI()) {
        // Before a level, the player cannot deselect a booster whose tutorial has not been shown. The new look has no
        // such tutorials, so they count as shown when a level starts with the booster.
        auto& tutorials = m_userData.Data<Services::Saves::StarterBoosterData>();
        tutorials.isMagnetCardTutorialShown |= hasMagnet;
        tutorials.isHammerCardTutorialShown |= hasHammer;
    }
    chosen = {};
    m_userData.SavePlayerData();
}

bool StarterBoosterConsumer::TryConsumeSelectedStarterBooster(bool isSelected, BoosterType booster,
                                                              const std::string& source) {
    const int32_t level = m_userData.Data<Services::Saves::UserProgressData>().currentLevel;
    if (!isSelected || !m_boosters.IsBoosterAvailable(booster, level + 1)) return false;
    const auto type = booster == BoosterType::Magnet   ? RewardType::Magnet
                      : booster == BoosterType::Hammer ? RewardType::Hammer
                                                       : RewardType::None;
    return m_rewards.TrySpend({type, 1}, {.source = source, .placement = "main", .levelId = std::to_string(level)});
}

}
