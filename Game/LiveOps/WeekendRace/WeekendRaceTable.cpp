#include "Game/LiveOps/WeekendRace/WeekendRaceTable.h"

#include <random>

#include "Engine/Objects/World.h"
#include "Game/LiveOps/Events/PrizeText.h"
#include "Game/Services/Content/Audio/ButtonWithAudio.h"
#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"

namespace Game::LiveOps::WeekendRace {

using Services::Audio::AudioClipType;
using Services::Audio::PlayClip;
using Velmora::Input::IVibrationService;
using Velmora::Input::VibrationType;

static constexpr std::array Medals = {"medal-gold", "medal-silver", "medal-bronze"};

// ---- Lane

static constexpr double AllJumpsSeconds = 3.5;
static constexpr double MaxJumpSeconds = 0.7;
static constexpr double FastJumpSeconds = 0.4;
static constexpr double FinishSeconds = 0.5;

void WeekendRaceParticipantItemView::Initialize(const WeekendRaceParticipant& participant, int32_t levelsGoal,
                                                IVibrationService& vibrations) {
    m_participant = participant;
    m_levelsGoal = static_cast<float>(std::max(levelsGoal, 1));
    m_vibrations = &vibrations;
    if (!IsUser()) m_name->SetText(participant.name);
    m_progress->SetText(std::to_string(participant.levelsProgress));
    const bool hasMedal = participant.position <= WeekendRaceSystem::MinWinnerPlace;
    m_medal->Owner().SetActive(hasMedal);
    m_place->Owner().SetActive(!hasMedal);
    if (hasMedal) m_medal->SetSprite(Medals.at(static_cast<size_t>(participant.position - 1)));
    m_place->SetText(std::to_string(participant.position));
    Place(static_cast<float>(participant.lastSeenProgress));
    if (participant.lastSeenProgress >= levelsGoal) ShowFinish();
}

void WeekendRaceParticipantItemView::Place(float progress) {
    const float part = std::clamp(progress / m_levelsGoal, 0.0f, 1.0f);
    m_boat->anchor.min.x = m_boat->anchor.max.x = part;
}

void WeekendRaceParticipantItemView::ShowFinish() {
    m_boat->Owner().SetActive(false);
    const int32_t place = m_participant.finishPosition;
    const bool hasMedal = place >= 1 && place <= WeekendRaceSystem::MinWinnerPlace;
    m_finish->Owner().SetActive(hasMedal);
    if (hasMedal) m_finish->SetSprite(Medals.at(static_cast<size_t>(place - 1)));
}

Task<> WeekendRaceParticipantItemView::Sail(const char* clip, float from, float to, double seconds) {
    m_movement->Play(clip);
    const auto& frame = World().Frame();
    for (double time = 0; time < seconds && !m_isSkipped; time += frame.Delta()) {
        Place(from + (to - from) * static_cast<float>(time / seconds));
        co_await World().Frame().Next();
    }
    Place(to);
}

// Now and then, the boat bobs up and down.
Task<> WeekendRaceParticipantItemView::IdleAsync() {
    std::minstd_rand random{std::random_device{}()};
    std::uniform_real_distribution pause(1.0, 10.0);
    while (true) {
        co_await Seconds(pause(random));
        m_movement->SetTrigger("Bobs");
    }
}

Task<> WeekendRaceParticipantItemView::CheerAsync() {
    constexpr double Delay = 0.3;  // the boat is then leaving through the finish
    co_await Seconds(Delay);
    PlayClip(World(), AudioClipType::CorgiRaceWin);
    m_vibrations->Play(VibrationType::Success);
}

Task<> WeekendRaceParticipantItemView::MoveToNewPosition() {
    const int32_t start = m_participant.lastSeenProgress;
    const int32_t end = m_participant.levelsProgress;
    const double seconds = std::min(AllJumpsSeconds / std::max(end - start, 1), MaxJumpSeconds);
    for (int32_t level = start; level < end && !m_isSkipped; ++level) {
        if (IsUser()) {
            PlayClip(World(), AudioClipType::CorgiRaceStep);
            m_vibrations->Play(VibrationType::RigidImpact);
        }
        co_await Sail(seconds < FastJumpSeconds ? "fast_jump" : "jump", static_cast<float>(level),
                      static_cast<float>(level + 1), seconds);
    }
    Place(static_cast<float>(end));
    m_movement->Play("idle");
    if (static_cast<float>(end) < m_levelsGoal) {
        m_idling = IdleAsync();
        co_return;
    }
    if (start >= end) co_return;
    if (IsUser()) m_cheering = CheerAsync();
    co_await Sail("step_final", m_levelsGoal, m_levelsGoal, FinishSeconds);
    ShowFinish();
    m_finishAnimator->Play("come");
}

// ---- View

void WeekendRaceTableView::PreInitialize() {
    m_bubble = &Add<WinStreakInfoBubbleView>(*m_bubblePlace, "LiveOps/RewardsBubble");
    On(m_water->clicked, [this] {
        for (auto* lane : m_lanes) lane->Skip();
    });
    for (int32_t place = 1; place <= WeekendRaceSystem::MinWinnerPlace; ++place) {
        On(Chest(place).Get<Button>()->clicked, [this, place] { ChestPressed.Fire(place); });
    }
}

void WeekendRaceTableView::ShowParticipants(const std::vector<WeekendRaceParticipant>& participants, int32_t levelsGoal,
                                            IVibrationService& vibrations) {
    m_vibrations = &vibrations;
    m_description->SetTextByKey("WeekendRace/Description1", {std::to_string(levelsGoal)});
    constexpr std::array Faces = {"avatar-fox", "avatar-rabbit", "avatar-tiger", "avatar-panda", "avatar-frog"};
    for (size_t i = 0; i < participants.size(); ++i) {
        const bool isUser = i == 0;
        m_lanes.push_back(&Add<WeekendRaceParticipantItemView>(
            m_water->Owner(), "LiveOps/WeekendRace/Lane",
            {{"face", Faces[i % Faces.size()]}, {"kind", isUser ? "-golden" : ""}, {"isUser", isUser ? "true" : "false"}}));
        m_lanes.back()->Initialize(participants[i], levelsGoal, vibrations);
    }
}

Task<> WeekendRaceTableView::MoveParticipants() {
    std::vector<Task<>> moves;
    for (auto* lane : m_lanes) moves.push_back(lane->MoveToNewPosition());
    for (auto& move : moves) co_await std::move(move);
}

void WeekendRaceTableView::ShowPrize(int32_t place, const std::string& icon, const std::string& amount) {
    Object& prize = *Chest(place).Find("Prize");
    prize.SetActive(!amount.empty());
    prize.Find("Icon")->Get<Image>()->SetSprite(icon);
    prize.Find("Amount")->Get<Label>()->SetText(amount);
}

void WeekendRaceTableView::ShowContents(int32_t place, const std::vector<GameRewardEntry>& rewards,
                                        const Shop::SpecialPackViewContentBuilder& builder) {
    m_bubble->Show(Chest(place).Get<Engine::Area>()->offset.x, rewards, builder);
}

Task<> WeekendRaceTableView::FlyToFrame(Object& chest) {
    constexpr double Duration = 0.6;
    constexpr float VerticalOffset = 500;
    const Engine::Vector2 start = chest.WorldPosition();
    const Engine::Vector2 end = m_frame->WorldPosition();
    const Engine::Vector2 control{(start.x + end.x) / 2, start.y + VerticalOffset};
    for (double time = 0; time < Duration; time += World().Frame().Delta()) {
        const auto t = static_cast<float>(time / Duration);
        chest.SetWorldPosition(start * ((1 - t) * (1 - t)) + control * (2 * t * (1 - t)) + end * (t * t));
        chest.SetScale(1 + t);
        co_await World().Frame().Next();
    }
    chest.SetWorldPosition(end);
    chest.SetScale(2);
}

Task<> WeekendRaceTableView::OpenChest(int32_t place) {
    m_bubble->Hide();
    Object& chest = *Chest(place).Find("Chest");
    auto& animator = *chest.Get<Animator>();
    chest.SetParent(Owner(), Engine::Keep::WorldPlace);  // so that it is drawn over the dark background
    m_dusk->Owner().SetActive(true);
    co_await m_dusk->PlayToEnd("show");

    co_await animator.PlayToEnd("open_podium");
    animator.Play("open_fly");
    co_await FlyToFrame(chest);
    m_vibrations->Play(VibrationType::RigidImpact);
    co_await animator.PlayToEnd("open_fly_end");

    PlayClip(World(), AudioClipType::CorgiRaceChest);
    m_vibrations->Play(VibrationType::RigidImpact);
    co_await animator.PlayToEnd("open_reward");
}

void WeekendRaceTableView::ShowResult(bool withPrize, const ITimerFormatter& formatter, std::optional<Ticks> nextRaceIn) {
    m_keep->Owner().SetActive(false);
    if (withPrize) return;
    m_description->SetTextByKey("WeekendRace/Description2");
    if (!nextRaceIn) return;
    m_next->Owner().SetActive(true);
    *nextRaceIn > Ticks() ? m_next->SetTextByKey("WeekendRace/Next", {formatter.FormatTime(*nextRaceIn)})
                          : m_next->SetTextByKey("WeekendRace/NextNow");
}

// ---- Presenter

void WeekendRaceTablePresenter::Initialize() {
    KeepUntilGone(Get<Services::TopBar::HoodAccessService>().AccessFrom(GameWindowsNames::WeekendRaceTable));
    View().ShowParticipants(m_race.Participants(), m_race.LevelsGoal(), Get<IVibrationService>());
    ShowPrizes();
    On(View().ClosePressed, [this]() -> Task<> {
        if (m_isBusy) co_return;
        m_analytics.SendScreenActionEvent("main", "race", "close");
        m_race.MarkParticipantsSeen();
        if (m_isFinished) m_race.ClaimResult();
        co_await LeaveAsync();
    });
    On(View().InfoPressed, [this]() -> Task<> {
        if (m_isBusy) co_return;
        m_analytics.SendScreenActionEvent("main", "race", "info");
        co_await m_race.ShowTutorialPopup();
    });
    m_analytics.SendScreenShowEvent(Payload().placement, "race");
    const auto tick = [this](Services::Widgets::TimeLeft) {
        const Ticks timeLeft = m_race.TimeLeft();
        timeLeft > Ticks() || m_isFinished ? View().UpdateTimer(Get<ITimerFormatter>(), timeLeft) : View().ShowLastRace();
    };
    KeepWhileOpen(Get<WeekendRaceWidget>().Subscribe(tick, true));
    RunWhileOpen([this] { return PlayAsync(); });
}

void WeekendRaceTablePresenter::ShowPrizes() {
    const auto& icons = Get<Services::Catalogues::ShopContentItemIconProvider>();
    for (int32_t place = 1; place <= WeekendRaceSystem::MinWinnerPlace; ++place) {
        const auto rewards = m_race.GetRewardForPlace(place);
        if (rewards.empty()) {
            View().ShowPrize(place, "", "");
        } else {
            View().ShowPrize(place, icons.GetIcon(rewards[0].type), GetPrizeAmount(Services(), rewards[0]));
        }
    }
    On(View().ChestPressed, [this](int32_t place) {
        const auto rewards = m_race.GetRewardForPlace(place);
        if (!m_isBusy && !rewards.empty()) {
            View().ShowContents(place, rewards, Get<Shop::SpecialPackViewContentBuilder>());
        }
    });
}

Task<> WeekendRaceTablePresenter::PlayAsync() {
    if (!m_race.IsJoined()) co_return;
    const int32_t place = m_race.Participants().at(0).position;
    const auto rewards = m_race.GetRewardForPlace(place);
    if (m_isFinished) {
        View().ShowResult(!rewards.empty(), Get<ITimerFormatter>(), m_race.TimeToNextRace());
        m_isBusy = !rewards.empty();
    } else if (!m_race.IsTutorialShown()) {
        co_await m_race.ShowTutorialPopup();
    }
    co_await View().MoveParticipants();
    m_race.MarkParticipantsSeen();
    if (!m_isBusy) co_return;
    // If no boat had to move, the table is still opening.
    constexpr double ShowSeconds = 0.4;
    co_await Get<Engine::Frame>().Seconds(ShowSeconds);
    co_await ClaimAsync(place, rewards);
}

Task<> WeekendRaceTablePresenter::ShowPrizeAsync(int32_t place, std::vector<GameRewardEntry> rewards,
                                                 TaskSource<bool> landed) {
    co_await View().OpenChest(place);
    TaskSource<> tapped;
    co_await Windows().ShowAsync(Resolve(GameWindowsNames::WeekendRaceRewardPopup),
                                 PurchaseSuccessRewardsPayload{.rewards = std::move(rewards),
                                                               .awaiter = landed,
                                                               .waitForTapBeforeFly = true,
                                                               .appearStaggerSec = 0.06f,
                                                               .flyStaggerSec = 0.1f,
                                                               .tapAwaiter = tapped,
                                                               .rewardVariantId = std::string(m_race.Id())});
    co_await tapped.Wait();
}

Task<> WeekendRaceTablePresenter::ClaimAsync(int32_t place, std::vector<GameRewardEntry> rewards) {
    KeepWhileOpen(Get<Services::TopBar::CoinsButtonStateService>().PushSuppression());
    TaskSource<bool> landed;
    try {
        co_await ShowPrizeAsync(place, std::move(rewards), landed);
    } catch (const std::exception& error) {
        // The prize is given even if it could not be shown.
        Get<Velmora::Logging::IGlobalLogger>().Error("[weekend_race] {0}", error.what());
        landed.SetValue(false);
    }
    m_analytics.SendScreenActionEvent("main", "race", "claim");
    m_race.ClaimResult();
    co_await landed.Wait();
    Run(LeaveAsync());
}

Task<> WeekendRaceTablePresenter::LeaveAsync() {
    auto answer = Payload().completionSource;
    co_await CloseAsync();
    answer.SetValue();
}

}
