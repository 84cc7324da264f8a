#include "Game/LiveOps/PuzzleEvent/PuzzleEventArtworkView.h"

namespace Game::LiveOps::PuzzleEvent {

// The width and height of a picture without its frame.
constexpr float Size = 816;

void PuzzleEventPuzzleView::Show(size_t part, size_t parts, int32_t price) {
    const size_t columns = parts == 4 ? 2 : 3;
    const Engine::Vector2 cell{Size / static_cast<float>(columns), Size / static_cast<float>(parts / columns)};
    const Engine::Vector2 middle{(static_cast<float>(part % columns) + 0.5f) * cell.x,
                                 Size - (static_cast<float>(part / columns) + 0.5f) * cell.y};
    auto& area = *Owner().Get<Engine::Area>();
    area.size = cell;
    area.offset = middle;
    // The sprite of each part has the size of the whole picture.
    m_piece->Owner().Get<Engine::Area>()->offset = Engine::Vector2{Size / 2, Size / 2} - middle;
    m_piece->SetSprite("jigsaw-" + std::to_string(parts) + "-" + std::to_string(part + 1));
    m_amount->SetText(std::to_string(price));
}

void PuzzleEventPuzzleView::Unlock() {
    m_button->SetInteractable(false);
    Owner().SetAsLastSibling();
    On(m_animator->event, [this](const auto&) { Owner().Destroy(); });
    m_animator->Play("unlock");
}

void PuzzleEventArtworkView::Draw(const PuzzleEventPicture& picture) {
    m_ground->Owner().SetActive(!picture.ground.empty());
    m_ground->SetSprite(picture.ground);
    while (!m_things->Children().empty()) m_things->Children().back()->Destroy();
    for (const auto& thing : picture.things) {
        struct ThingView : BaseView {
            Control<Image> picture{this, ""};
        };
        auto& view = Add<ThingView>(*m_things, "LiveOps/PuzzleEvent/Thing");
        view.picture->SetSprite(thing.sprite);
        auto& area = *view.Owner().Get<Engine::Area>();
        area.offset = {thing.x, thing.y};
        area.size = {thing.size, thing.size};
        view.Owner().SetRotation({0, 0, thing.turn});
        view.Owner().SetScale({thing.isMirrored ? -1.0f : 1.0f, 1, 1});
    }
}

void PuzzleEventArtworkView::Show(const PuzzleEventPicture& picture, const ArtworkParts& parts, Prices prices) {
    Draw(picture);
    m_parts = parts;
    const bool isWhole = std::ranges::all_of(parts, &Services::Saves::PuzzleEventArtworkPartData::isBought);
    m_seams->Owner().SetActive(!isWhole);
    if (!isWhole) m_seams->SetSprite("jigsaw-" + std::to_string(parts.size()) + "-seams");
    m_covers.assign(parts.size(), nullptr);
    for (size_t part = 0; part < parts.size(); ++part) {
        if (parts[part].isBought) continue;
        auto& cover = *(m_covers[part] = &Add<PuzzleEventPuzzleView>(*m_places, "LiveOps/PuzzleEvent/Cover"));
        cover.Show(part, parts.size(), parts[part].currencyPrice);
        cover.SetPriceVisible(prices == Prices::Shown);
        On(cover.OnBuyPressed, [this, part] { PartPressed.Fire(static_cast<int32_t>(part)); });
    }
}

void PuzzleEventArtworkView::SetTokens(int32_t tokens) {
    for (size_t part = 0; part < m_covers.size(); ++part) {
        if (m_covers[part]) m_covers[part]->SetAffordable(m_parts[part].currencyPrice <= tokens);
    }
}

void PuzzleEventArtworkView::Unlock(int32_t part) {
    if (auto* cover = std::exchange(m_covers.at(static_cast<size_t>(part)), nullptr)) cover->Unlock();
}

void PuzzleEventGrandPrizeView::Show(int32_t complete, size_t total, std::vector<Shop::GameRewardEntry> award,
                                     const Shop::SpecialPackViewContentBuilder& builder) {
    struct StepView : BaseView {
        Control<Animator> tick{this, "Done"};
    };
    for (size_t i = 0; i < total; ++i) {
        m_ticks.push_back(&*Add<StepView>(*m_steps, "LiveOps/PuzzleEvent/Step").tick);
    }
    SetProgress(complete);
    m_bubble = &Add<WinStreakInfoBubbleView>(*m_bubblePlace, "LiveOps/RewardsBubble");
    m_hears = m_chestPressed.Subscribe([this, award = std::move(award), &builder] {
        if (!award.empty()) m_bubble->Show(m_chest->Owner().Get<Engine::Area>()->offset.x, award, builder);
    });
}

void PuzzleEventGrandPrizeView::SetProgress(int32_t complete) {
    m_progress->SetText(std::to_string(complete) + " / " + std::to_string(m_ticks.size()));
    const auto show = [&](Animator& tick, size_t needed) {
        const bool isNew = m_complete && std::cmp_less(*m_complete, needed);
        tick.Play(std::cmp_less(complete, needed) ? "hidden" : isNew ? "appear" : "there");
    };
    for (size_t i = 0; i < m_ticks.size(); ++i) show(*m_ticks[i], i + 1);
    show(*m_won, std::max<size_t>(m_ticks.size(), 1));
    m_complete = complete;
}

}
