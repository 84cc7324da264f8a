#include "Game/LiveOps/LavaQuest/Board/LavaQuestGameArea.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/Label.h"
#include "Engine/Movement/Clips/Animator.h"
#include "Engine/Objects/Templates.h"
#include "Game/Services/Content/Audio/AudioSourceManager.h"
#include "Modules/Input/VibrationService.h"

namespace Game::LiveOps::LavaQuest {

using Engine::Animator;
using Engine::Area;
using Engine::Ease;
using Engine::Object;
using Engine::Task;
using Services::Audio::AudioClipType;
using Services::Audio::AudioSourceManager;
using enum LavaQuestAnimationType;

static constexpr size_t BotsPerGroup = 3;
static constexpr double GroupDelay = 0.05, BotsDelay = 0.15, CountersDelay = 0.2;
static constexpr float LeapSeconds = 0.4f, LeapHeight = 82;
static constexpr double FallStagger = 0.1;
static constexpr float FallSeconds = 0.5f;
static constexpr double TakeOffSeconds = 0.05;
static constexpr float ArrivedScale = 0.55f;
// The radii of the arc on which players stand around the chest when they have reached the prize.
static constexpr Vector2 ArrivedRadius{235, 72};

static double DelayOf(size_t bot) { return BotsDelay + GroupDelay * static_cast<double>(bot / BotsPerGroup); }

LavaQuestGameArea::LavaQuestGameArea(Engine::Container& services, Object& parent)
    : ServiceUser(services), m_root(Get<Engine::Templates>().Create("LiveOps/LavaQuest/GameArea", parent)),
      m_moving(m_frame.Errors()) {}

LavaQuestGameArea::~LavaQuestGameArea() {
    KillAnimations();
    if (m_root) m_root->Destroy();
}

// ---- Setup

void LavaQuestGameArea::Initialize(const LavaQuestAnimationData& data, const std::string& playerIcon,
                                   const std::string& prize) {
    Find("**/Sum").SetActive(!prize.empty());
    Find("**/Sum").Get<Engine::Label>()->SetTextByKey("LavaQuest/ToShare", {prize});

    // Creates the farthest rock first, so that nearer ones are drawn over it.
    m_rocks.resize(static_cast<size_t>(std::max(data.maxSteps, 0)));
    for (int32_t rock = data.maxSteps - 1; rock >= data.startIslandIndex; --rock) {
        m_rocks[static_cast<size_t>(rock)] =
            Get<Engine::Templates>().Create("LiveOps/LavaQuest/Rock", Find("Rocks"), {{"number", std::to_string(rock + 1)}});
    }
    const bool hasArrived = data.startIslandIndex >= data.maxSteps;
    PlaceRocks(static_cast<float>(data.startIslandIndex));

    const auto count = static_cast<int32_t>(data.preAnimationBotIcons.size());
    const auto places = Formation(count, data.crowdSeed);
    const auto arrived = [&](int32_t index) { return GetArcPosition(index, count + 1, PlaceOf("Prize"), ArrivedRadius); };
    for (size_t i = 0; i < places.size(); ++i) {
        m_bots.push_back(CreateIcon(data.preAnimationBotIcons[i],
                                    hasArrived ? arrived(static_cast<int32_t>(i)) : places[i].position, false));
    }
    Sort(m_bots, places);
    m_player = CreateIcon(playerIcon, hasArrived ? arrived(count) : PlaceOf("Crowd"), true);
    if (!hasArrived) return;
    Find("**/Sum").SetActive(false);
    for (const Icon& bot : m_bots) bot->SetScale(ArrivedScale);
    m_player->SetScale(ArrivedScale);
}

LavaQuestGameArea::Icon LavaQuestGameArea::CreateIcon(const std::string& picture, Vector2 position, bool isPlayer) {
    const Engine::Templates::Parameters bot{{"icon", picture}};
    const Engine::Templates::Parameters player{
        {"icon", picture}, {"plate", "lava-face-gold"}, {"size", "204"}, {"name", "LavaQuest/You"}, {"isNamed", "true"}};
    Object& icon = Get<Engine::Templates>().Create("LiveOps/LavaQuest/Participant", Find("Icons"), isPlayer ? player : bot);
    icon.Get<Area>()->offset = position;
    return icon;
}

std::vector<LavaQuestBotSlotAssignment> LavaQuestGameArea::Formation(int32_t count, int32_t seed) const {
    std::vector<Vector2> places;
    for (const auto& place : Find("Crowd").Children()) places.push_back(PlaceOf("Crowd") + place->Get<Area>()->offset);
    return GetBotPositions(std::move(places), count, seed);
}

void LavaQuestGameArea::Sort(std::span<const Icon> icons, std::span<const LavaQuestBotSlotAssignment> places) const {
    std::vector<size_t> fromBack(std::min(icons.size(), places.size()));
    for (size_t i = 0; i < fromBack.size(); ++i) fromBack[i] = i;
    std::ranges::sort(fromBack, {}, [&](size_t i) { return places[i].sortingOrder; });
    for (const size_t i : fromBack) {
        if (icons[i]) icons[i]->SetAsLastSibling();
    }
}

// Places the rocks by their distance from the players, who stand on the rock with the index `nearest`. While the rocks
// move, `nearest` is a fraction.
void LavaQuestGameArea::PlaceRocks(float nearest) {
    struct View {
        float aside, height, scale;
    };
    static constexpr std::array<View, 7> Views{{{0, -760, 1.08f},
                                                {0, -366, 1},
                                                {262, -20, 0.38f},
                                                {300, 104, 0.28f},
                                                {366, 186, 0.21f},
                                                {378, 244, 0.16f},
                                                {300, 290, 0.001f}}};
    for (size_t i = 0; i < m_rocks.size(); ++i) {
        if (!m_rocks[i]) continue;
        const float away =
            std::clamp(static_cast<float>(i) - nearest + 1, 0.0f, static_cast<float>(Views.size() - 1) - 0.001f);
        const auto view = static_cast<size_t>(away);
        const float part = away - static_cast<float>(view);
        const auto mix = [&](float View::* value) {
            return Engine::Math::Lerp(Views[view].*value, Views[view + 1].*value, part);
        };
        m_rocks[i]->Get<Area>()->offset = {mix(&View::aside) * (i % 2 ? -1.0f : 1.0f), mix(&View::height)};
        m_rocks[i]->SetScale(mix(&View::scale));
    }
}

void LavaQuestGameArea::Highlight(Part part) {
    const std::pair<const char*, bool> objects[] = {
        {"Rocks", part == Part::Rocks},
        {"Icons", part == Part::Crowd || part == Part::Rocks},  // otherwise, the rock would cover its players
        {"Prize", part == Part::Prize}};
    for (const auto& [name, isInFront] : objects) {
        Object& object = Find(name);
        auto* canvas = object.Get<Engine::Canvas>();
        // A part needs its own canvas to be drawn in front of the window.
        if (isInFront && !canvas) canvas = &object.Add<Engine::Canvas>();
        if (canvas) canvas->order = isInFront ? 25 : -9;
    }
}

// ---- Animations

Task<> LavaQuestGameArea::PlayAnimation(LavaQuestAnimationData data) {
    data.visualDropCount = std::clamp(data.visualDropCount, 0, static_cast<int32_t>(m_bots.size()));
    switch (data.animationType) {
        case None:
            co_return;
        case WinStep:
            LeapToNextRock(data);
            break;
        case WinRun:
            LeapToPrize(data);
            break;
        case FailRun:
        case FailRunTimeExpired: {
            const bool isTimeUp = data.animationType == FailRunTimeExpired;
            auto falling = m_bots;
            if (!isTimeUp) falling.resize(static_cast<size_t>(data.visualDropCount));
            falling.push_back(m_player);
            if (isTimeUp) m_moving.Run(SinkRock(data.startIslandIndex, falling.size()));
            DropIntoLava(std::move(falling), data.animationSeed);
            co_return co_await m_frame.Until([this] { return m_moving.IsIdle(); });
        }
    }
    co_await m_frame.Seconds(BotsDelay + CountersDelay);
}

Task<> LavaQuestGameArea::PlaySinkAnimation(LavaQuestAnimationData data) {
    if (!data.IsWon()) co_return;
    // Without rivals, nobody is left on the last rock, so it does not sink.
    if (data.animationType == WinRun && m_bots.empty()) co_return;
    const auto drops = std::min(static_cast<size_t>(std::max(data.visualDropCount, 0)), m_bots.size());
    DropIntoLava({m_bots.end() - static_cast<ptrdiff_t>(drops), m_bots.end()}, data.animationSeed);
    m_moving.Run(SinkRock(data.startIslandIndex, drops));
    co_await m_frame.Until([this] { return m_moving.IsIdle(); });
}

void LavaQuestGameArea::KillAnimations() {
    m_moving.EndAll();
    if (!m_root) return;
    m_tweens.Kill(*m_root);
    for (const Icon& bot : m_bots) {
        if (bot) m_tweens.Kill(*bot);
    }
    if (m_player) m_tweens.Kill(*m_player);
}

void LavaQuestGameArea::LeapToNextRock(const LavaQuestAnimationData& data) {
    const size_t leaping = m_bots.size() - static_cast<size_t>(data.visualDropCount);
    const auto places = Formation(static_cast<int32_t>(leaping), data.animationSeed);
    Sort(std::span(m_bots).first(leaping), places);
    if (m_player) m_player->SetAsLastSibling();
    m_moving.Run(Jump(m_player, PlaceOf("Crowd"), 1, 0, true));
    for (size_t i = 0; i < leaping; ++i) m_moving.Run(Jump(m_bots[i], places[i].position, 1, DelayOf(i), false));

    // The rocks move nearer, and players who stay behind move with their rock.
    const auto start = static_cast<float>(data.startIslandIndex);
    const Icon rock = m_rocks[static_cast<size_t>(data.startIslandIndex)];
    std::vector<std::pair<Icon, Vector2>> staying;
    for (size_t i = leaping; i < m_bots.size(); ++i) {
        if (m_bots[i]) staying.emplace_back(m_bots[i], m_bots[i]->Get<Area>()->offset - rock->Get<Area>()->offset);
    }
    m_tweens
        .Run(*m_root, start, start + 1, 0.6f,
             [this, rock, staying](float nearest) {
                 PlaceRocks(nearest);
                 for (const auto& [icon, place] : staying) {
                     if (icon && rock) icon->Get<Area>()->offset = rock->Get<Area>()->offset + place;
                 }
             })
        .Eased(Ease::InOutSine);
}

void LavaQuestGameArea::LeapToPrize(const LavaQuestAnimationData& data) {
    // Hides the sign with the prize, because the arriving players stand in its place.
    Object& sum = Find("**/Sum");
    m_tweens.Run(sum, 1.0f, 0.0f, 0.2f, [&sum](float scale) { sum.SetScale(scale); }).Eased(Ease::InOutSine);
    const auto leaping = static_cast<int32_t>(m_bots.size()) - data.visualDropCount;
    const auto arrived = [&](int32_t index) { return GetArcPosition(index, leaping + 1, PlaceOf("Prize"), ArrivedRadius); };
    m_moving.Run(Jump(m_player, arrived(leaping), ArrivedScale, 0, true));
    for (int32_t i = 0; i < leaping; ++i) {
        const auto bot = static_cast<size_t>(i);
        m_moving.Run(Jump(m_bots[bot], arrived(i), ArrivedScale, DelayOf(bot), false));
    }
}

void LavaQuestGameArea::FlyTo(Icon icon, Vector2 target, float scale, float seconds, float arcHeight) const {
    const Vector2 from = icon->Get<Area>()->offset;
    const float size = icon->Scale().x;
    m_tweens
        .Run(*icon, 0.0f, 1.0f, seconds,
             [=](float part) {
                 const float height = std::sin(std::numbers::pi_v<float> * part) * arcHeight;
                 icon->Get<Area>()->offset = Engine::Math::Lerp(from, target, part) + Vector2{0, height};
                 icon->SetScale(Engine::Math::Lerp(size, scale, part));
             })
        .Eased(Ease::InOutSine);
}

Task<> LavaQuestGameArea::Jump(Icon icon, Vector2 target, float scale, double delay, bool isPlayer) {
    if (delay > 0) co_await m_frame.Seconds(delay);
    if (!icon) co_return;
    icon->Get<Animator>()->SetFlag("Start_End", true);
    co_await m_frame.Seconds(TakeOffSeconds);
    Get<AudioSourceManager>().PlayClip(AudioClipType::LavaQuestJump);
    FlyTo(icon, target, scale, LeapSeconds, LeapHeight);
    co_await m_frame.Seconds(0.15);
    if (icon) icon->Get<Animator>()->SetFlag("Start_End", false);
    co_await m_frame.Seconds(LeapSeconds - 0.15);
    if (isPlayer) Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::LightImpact);
}

void LavaQuestGameArea::DropIntoLava(std::vector<Icon> icons, int32_t seed) {
    std::vector<LavaQuestIconDropZone> zones;
    for (const auto& zone : Find("Lava").Children()) {
        const auto& area = *zone->Get<Area>();
        zones.push_back({area.offset, area.size, zone->Rotation().z});
    }
    Core::Levels::EmbeddedRandom random(seed);
    std::vector<Fall> falls;
    for (size_t i = 0; i < icons.size(); ++i) {
        if (!icons[i]) continue;
        const Vector2 target = icons[i].Get() == m_player.Get()
                                   ? PlaceOf("Front")
                                   : SelectDropPosition(zones, random, icons[i]->Get<Area>()->offset, 5.5f);
        falls.push_back({icons[i], target, FallStagger * static_cast<double>(i)});
    }
    std::erase_if(m_bots, [&](const Icon& bot) { return std::ranges::find(icons, bot.Get(), &Icon::Get) != icons.end(); });
    // Icons that land lower are drawn over the others.
    std::ranges::sort(falls, std::greater(), [](const Fall& fall) { return fall.target.y; });
    for (const Fall& fall : falls) {
        fall.icon->SetAsLastSibling();
        m_moving.Run(Drop(fall));
    }
}

Task<> LavaQuestGameArea::Drop(Fall fall) {
    const Icon icon = fall.icon;
    if (fall.delay > 0) co_await m_frame.Seconds(fall.delay);
    if (!icon) co_return;
    icon->Get<Animator>()->SetFlag("Start_End", true);
    co_await m_frame.Seconds(TakeOffSeconds);
    if (!icon) co_return;
    FlyTo(icon, fall.target, icon->Scale().x, FallSeconds,
          Engine::Math::Distance(icon->Get<Area>()->offset, fall.target) / 2);
    co_await m_frame.Seconds(0.15);
    Get<AudioSourceManager>().PlayClip(AudioClipType::LavaQuestAvatarDrown);
    if (icon) icon->Get<Animator>()->SetTrigger("Lava");
    co_await m_frame.Seconds(FallSeconds - 0.15);
}

Task<> LavaQuestGameArea::SinkRock(int32_t rock, size_t drops) {
    if (rock < 0 || rock >= static_cast<int32_t>(m_rocks.size())) co_return;
    const Icon sinking = m_rocks[static_cast<size_t>(rock)];
    if (drops > 0) co_await m_frame.Seconds(FallStagger * static_cast<double>(drops - 1) + FallSeconds);
    if (!sinking) co_return;
    Get<AudioSourceManager>().PlayClip(AudioClipType::LavaQuestIslandSink);
    sinking->Get<Animator>()->SetTrigger("Out_Lava");
    co_await m_frame.Seconds(0.5);
    if (sinking) sinking->SetActive(false);
    Get<Velmora::Input::IVibrationService>().Play(Velmora::Input::VibrationType::LightImpact);
}

}
