#include "Game/Board/Boosters/StarterBoosterViewSystem.h"

#include <algorithm>

#include "Game/Core/Rules/StarterBoosterHelper.h"

namespace Game::Board {

using Core::CardHandle;
using Core::CardState;
using Core::operator|;
using Core::ContainerEntity;
using Core::StarterBoosterEvent;
using Core::StarterBoosterEventData;
using Core::StarterBoosterHelper::HammerHit;
using Core::StarterBoosterHelper::MagnetFly;
using Engine::Vector2;
using Platform::VibrationType;
using Services::Audio::AudioClipType;

namespace {

constexpr CardTravel PulledTravel{.seconds = 0.8f, .ease = Engine::Ease::Linear, .height = 1.2f};
constexpr float SecondsToTurn = 0.2f;
constexpr CardTravel KnockedTravel{.seconds = 0.5f, .ease = Engine::Ease::Linear, .height = 2};

}

StarterBoosterViewSystem::StarterBoosterViewSystem(Core::LogicWorld& logicWorld, Tabletop& table, AnimationScope animations,
                                                   AnimationScope flights, Engine::Templates& templates,
                                                   Services::Audio::AudioSourceManager& audio,
                                                   Engine::Signal<VibrationType>& haptics)
    : m_world(logicWorld), m_table(table), m_animations(animations), m_flights(flights), m_templates(templates),
      m_audio(audio), m_haptics(haptics) {}

void StarterBoosterViewSystem::ProcessQueue() {
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) {
        if (event == Core::CardEvent::OnUseUndo) StopAll();
        // The whole word appears when its halves have arrived. CardViewSystem releases it then.
        const bool isJoined = event == Core::CardEvent::OnCardPlaced && payload.isStarterBoosterFollowUp &&
                              payload.activatedCardType == Core::ActivatedCardType::Puzzle;
        if (isJoined) m_table.HoldBack(payload.cardID);
    }
    for (const auto& [event, payload] : m_world.starterBoosterSwapEventQueue) {
        if (event == StarterBoosterEvent::OnMagnetUsed) UseMagnet(payload);
        if (event == StarterBoosterEvent::OnHammerUsed) UseHammer(payload);
    }
}

void StarterBoosterViewSystem::ProcessFrame() {
    std::erase_if(m_uses, [this](const UsePointer& use) {
        if (!use->isShown || use->effect || use->flying > 0) return false;
        End(*use);
        return true;
    });
}

// ---- The magnet

void StarterBoosterViewSystem::UseMagnet(const StarterBoosterEventData& data) {
    std::vector<CardHandle> pulled;
    if (!IsOnLocker(data)) pulled.push_back(data.targetCardID);
    if (data.isPuzzlePair) pulled.push_back(data.secondTargetCardID);
    const UsePointer use = Begin(data, pulled, &StarterBoosterViewSystem::ShowMagnet);
    use->covered = FindCovered(data);
    if (use->covered) {
        use->heldBack.push_back(*use->covered);
        m_table.HoldBack(*use->covered);
        m_table.CardOf(*use->covered).ChangeState(CardState::Available | CardState::Above);
    }
    m_animations.Chain(MagnetFly).AppendWaitUntil([use] { return use->isOver; });
}

// The card on which the pulled card will lie. The whole face of this card stays visible until the pulled card has landed.
std::optional<CardHandle> StarterBoosterViewSystem::FindCovered(const StarterBoosterEventData& data) const {
    const Core::CardEntity& pulled = m_world.cardEntities[data.targetCardID];
    if (IsOnLocker(data) || pulled.IsPuzzleCard() || pulled.containerType != Core::ContainerType::PlayStack) return {};
    if (pulled.positionInContainer == 0) return {};
    return m_world.containerEntities[pulled.containerID].cardList[pulled.positionInContainer - size_t{1}];
}

void StarterBoosterViewSystem::ShowMagnet(const UsePointer& use) {
    m_audio.PlayClip(AudioClipType::MagnetPlacedClip);
    const CardHandle magnetID = use->data.boosterCardID;
    use->effect = ShowEffect(*use, "Board/Boosters/Magnet")
                      .On("OnMagnetWorking",
                          [this, use] {
                              m_haptics.Fire(VibrationType::LightImpact);
                              for (const CardHandle cardID : std::vector(use->heldBack)) {
                                  if (cardID != use->data.boosterCardID && cardID != use->covered) Pull(use, cardID);
                              }
                              use->isOver = use->flying == 0;
                          })
                      .On("OnMagnetCardDestroy", [this, use, magnetID] { Release(*use, magnetID); });
}

void StarterBoosterViewSystem::Pull(const UsePointer& use, CardHandle cardID) {
    Card& card = m_table.CardOf(cardID);
    CardTravel travel = PulledTravel;
    if (!card.IsVisible()) {
        const StockContainer& stock = *m_table.View().stock;
        card.PlaceOn(*stock.stockCards, stock.Top(), 1);
        card.ChangeState(CardState::Hidden);
    }
    if (!IsFaceUp(SideOf(card.State()))) travel.delay = SecondsToTurn;
    card.TurnTo(CardState::Available | CardState::Above);
    const uint16_t position = m_world.cardEntities[use->data.boosterCardID].positionInContainer;
    Fly(use, cardID, m_table.PositionOf(use->data.targetContainerID, position), travel);
}

// ---- The hammer

void StarterBoosterViewSystem::UseHammer(const StarterBoosterEventData& data) {
    std::vector<CardHandle> others;
    if (!data.isLockerInteraction) {
        others.push_back(data.targetCardID);
        // The rules have already turned over the card under the struck one. The player sees its face only after the
        // hit.
        const auto& stack = m_world.containerEntities[data.sourceContainerID].cardList;
        const size_t position = data.sourcePositionInContainer;
        const bool wasHidden = Core::HasFlag(data.prevSourceCardLogicalState, CardState::Hidden);
        if (wasHidden && position > 0 && position <= stack.size()) others.push_back(stack[position - 1]);
    }
    const UsePointer use = Begin(data, others, &StarterBoosterViewSystem::ShowHammer);
    const auto hasHit = [use] { return use->hasHit || use->isOver; };
    m_animations.Chain(HammerHit).AppendWaitUntil(hasHit);
    if (data.isLockerInteraction) return;
    m_animations.Chain(ToAnimKey(data.targetCardID)).AppendWaitUntil(hasHit);
    m_flights.Chain(ToAnimKey(data.targetCardID))
        .AppendCallback([this, use] {
            if (use->isOver) return;
            const StockContainer& stock = *m_table.View().stock;
            m_table.CardOf(use->data.targetCardID).TurnTo(CardState::Hidden);
            Fly(use, use->data.targetCardID, stock.stockCards->WorldPosition() + stock.Top(), KnockedTravel);
        })
        .After(m_animations.Chain(HammerHit));
}

void StarterBoosterViewSystem::ShowHammer(const UsePointer& use) {
    const CardHandle hammerID = use->data.boosterCardID;
    use->effect = ShowEffect(*use, "Board/Boosters/Hammer")
                      .On("OnHammerHit", [this, use] { Hit(*use); })
                      .On("OnHammerAnimationCompleted", [this, use, hammerID] { Release(*use, hammerID); });
}

void StarterBoosterViewSystem::Hit(Use& use) {
    use.hasHit = true;
    m_audio.PlayClip(AudioClipType::HammerPlacedClip);
    m_haptics.Fire(VibrationType::HeavyImpact);
    if (use.data.isLockerInteraction) {
        use.isOver = true;
        m_world.starterBoosterSwapEventQueue.Add(StarterBoosterEvent::OnHammerHitLocker, use.data);
        return;
    }
    for (const CardHandle cardID : std::vector(use.heldBack)) {
        if (cardID != use.data.boosterCardID && cardID != use.data.targetCardID) Release(use, cardID);
    }
}

// ---- Shared by both boosters

StarterBoosterViewSystem::UsePointer StarterBoosterViewSystem::Begin(
    const StarterBoosterEventData& data, std::vector<CardHandle> others,
    void (StarterBoosterViewSystem::*show)(const UsePointer&)) {
    others.push_back(data.boosterCardID);
    for (const CardHandle cardID : others) m_table.HoldBack(cardID);
    const Core::CardEntity& booster = m_world.cardEntities[data.boosterCardID];
    // A hammer lies on its target. So does a magnet that was dropped on a locked card. A magnet on a puzzle half lies on
    // that half. Any other magnet lies where the pulled card will go.
    const bool isOnTarget = booster.IsHammer() || IsOnLocker(data);
    const int position = booster.positionInContainer - (JoinsHalves(data) ? 1 : 0);
    const Vector2 place = isOnTarget ? m_table.PositionOf(data.sourceContainerID, data.sourcePositionInContainer)
                                     : m_table.PositionOf(data.targetContainerID, position);
    const auto use = std::make_shared<Use>(Use{.data = data, .place = place, .heldBack = std::move(others)});
    m_uses.push_back(use);
    m_table.BlockWhile([use] { return !use->isOver; });

    const CardHandle boosterID = data.boosterCardID;
    m_animations.Chain(ToAnimKey(boosterID))
        .AppendCallback([this, use, boosterID] {
            if (!use->isOver) m_table.SendTo(boosterID, use->place);
        })
        .AppendWaitUntil([this, boosterID] { return !m_table.CardOf(boosterID).IsTravelling(); },
                         [this, use, show] {
                             if (use->isOver) return;
                             (this->*show)(use);
                             use->isShown = true;
                         });
    return use;
}

Effect& StarterBoosterViewSystem::ShowEffect(const Use& use, const char* effect) {
    m_table.CardOf(use.data.boosterCardID).ChangeState(CardState::Invisible);
    Engine::Object& object = m_templates.Create(effect, m_table.View().Owner());
    object.SetWorldPosition(use.place);
    return *object.Get<Effect>();
}

void StarterBoosterViewSystem::Fly(const UsePointer& use, CardHandle cardID, Vector2 place, const CardTravel& travel) {
    ++use->flying;
    m_table.SendTo(cardID, place, travel).OnEnd([this, use, cardID](Engine::Ending) {
        if (use->isOver) return;
        use->isOver = --use->flying == 0;
        if (use->covered) Release(*use, *use->covered);
        // Joined puzzle halves stay held back. CardViewSystem turns them into one card and releases them.
        const Core::CardEntity& card = m_world.cardEntities[cardID];
        if (!card.IsPuzzleCard() || card.logicalState != CardState::Invisible) Release(*use, cardID);
    });
}

void StarterBoosterViewSystem::Release(Use& use, CardHandle cardID) {
    if (std::erase(use.heldBack, cardID) > 0) m_table.Release(cardID);
}

void StarterBoosterViewSystem::End(Use& use) {
    use.isOver = true;
    if (use.effect) use.effect->Owner().Destroy();
    while (!use.heldBack.empty()) Release(use, use.heldBack.back());
}

void StarterBoosterViewSystem::StopAll() {
    for (const UsePointer& use : std::exchange(m_uses, {})) End(*use);
}

// Whether the magnet was dropped on a puzzle half and pulls the other one. The rules have already joined them.
bool StarterBoosterViewSystem::JoinsHalves(const StarterBoosterEventData& data) const {
    const Core::CardEntity& pulled = m_world.cardEntities[data.targetCardID];
    return pulled.IsPuzzleCard() && pulled.logicalState == CardState::Invisible && !data.isPuzzlePair;
}

bool StarterBoosterViewSystem::IsOnLocker(const StarterBoosterEventData& data) const {
    return data.isLockerInteraction && m_world.lockerEntities[data.lockerID].cardID == data.targetCardID;
}

}
