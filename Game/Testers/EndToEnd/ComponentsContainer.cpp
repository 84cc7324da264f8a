/*
 * Gives touchable objects ids that can be found again, and acts on them as a player would. While
 * recording, clicks and card moves pass through ReportTouch and CardMoves into `Interacted`, with
 * an id built by IdOf. For playback, TryGetContainer resolves such an id to a Control or to Cards,
 * which checks whether the touch is possible and then sends it through TouchInput. IdOf and
 * FindById must agree on how names are numbered and joined, or recorded ids no longer lead to
 * their objects.
 */
#include "Game/Testers/EndToEnd/ComponentsContainer.h"

#include "Engine/Application/Application.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/ScrollView.h"
#include "Game/SingleLevel/TouchPlayer.h"
#include "Game/Testers/EndToEnd/UIElementHighlighter.h"

namespace Game::Testers::EndToEnd {

using namespace Engine;

// ---- Ids of objects

static std::string NameAmongSiblings(const Object& object) {
    // Counts the earlier siblings with the same name: the first of two "Buy" objects stays "Buy",
    // the second becomes "Buy (1)". Adding or reordering such siblings therefore changes ids.
    size_t before = 0;
    for (const auto& sibling : object.Parent()->Children()) {
        if (sibling.get() == &object) break;
        before += sibling->Name() == object.Name();
    }
    return before == 0 ? object.Name() : object.Name() + " (" + std::to_string(before) + ")";
}

// The recursion stops below the root, whose name is not part of the id. FindById accordingly
// begins with the children of the root.
static std::string IdOf(const Object& object) {
    const Object* parent = object.Parent();
    return parent && parent->Parent() ? IdOf(*parent) + "/" + NameAmongSiblings(object) : NameAmongSiblings(object);
}

// Compares whole names instead of splitting the id at slashes, because names can contain slashes.
static Object* FindById(Object& parent, std::string_view id) {
    for (const auto& child : parent.Children()) {
        const std::string name = NameAmongSiblings(*child);
        if (!id.starts_with(name)) continue;
        if (id.size() == name.size()) return child.get();
        // The name must end where a part of the id ends: for "Shop/Buy", a child "Sh" is a prefix
        // too, but is followed by "o".
        if (id[name.size()] != '/') continue;
        // A failed search below one child goes on with its siblings. For "A/B/C", a child "A" may
        // lead nowhere while a child named "A/B" has the "C".
        if (Object* found = FindById(*child, id.substr(name.size() + 1))) return found;
    }
    return nullptr;
}

// ---- Elements that can be touched

namespace {

constexpr int Finger = 0;

// A button, switch or other clickable object, touched through simulated input instead of a direct
// call. The private helpers use the object without testing the handle, so IsActive has to be
// checked before them.
class Control : public MonoUniqueContainer, ServiceUser {
public:
    Control(Container& services, std::string id, Object& object)
        : ServiceUser(services), m_id(std::move(id)), m_object(object) {}

    std::string GetUIPath() const override {
        if (!m_object) return "Unknown";
        const std::string name = NameAmongSiblings(*m_object);
        // The window is the object directly below the canvas.
        const Object* window = nullptr;
        // Climbs up to the root and keeps the last match, so with nested canvases the outermost
        // one decides.
        for (const Object* above = m_object.Get(); above->Parent(); above = above->Parent()) {
            if (above->Parent()->Get<Canvas>()) window = above;
        }
        return window ? window->Name() + " ➝ " + name + " [ID: " + m_id + "]" : name;
    }

    std::string GetElementInfo() const override {
        return "\nElement ID: #" + m_id + "\nPath: " + GetUIPath() + "\nActive Status: " + (IsActive() ? "True" : "False") +
               "\nRecorded Element Type: " +
               (m_object && m_object->Get<Toggle>() ? "RecordedToggleContainer" : "RecordedButtonContainer") + "\n";
    }

    bool IsActive() const override { return m_object && m_object->IsActive(); }

    bool IsUIObjectClickable(const std::string&) override {
        // Comes before scrolling, so that nothing moves for an inactive control or while touches
        // are blocked.
        if (!IsActive() || Get<TouchInput>().IsBlocked()) return false;
        ScrollTo();
        return FindOpenPlace().has_value();
    }

    Task<> PlayHighlightAnimation() override {
        // The temporary highlighter lives until the awaited animation has ended.
        if (const auto place = FindOpenPlace()) co_await UIElementHighlighter(Services()).Show(WindowRect(), *place);
    }

    Task<bool> TryMakeUserInteraction(std::string) override {
        // Searched anew, because the layout may have changed since the check or during the
        // highlight.
        const auto place = FindOpenPlace();
        if (!place) co_return false;
        auto& touches = Get<TouchInput>();
        auto& frame = Get<Frame>();
        touches.Down(Finger, *place);
        // Keeps the finger down for three frames before it is lifted at the same point. The result
        // then says that the touch was sent, not what the control did with it.
        co_await frame.Frames(3);
        touches.Up(Finger, *place);
        co_return true;
    }

private:
    Rect WindowRect() const {
        if (const auto* area = m_object->Get<Area>()) return area->WindowRect();
        const auto* box = m_object->GetInChildren<BoxCollider>();
        if (!box) return {};
        // Converts the collider's rectangle from world units to window pixels. The camera is not rotated, so two points
        // are enough to find the offset and the scale.
        const auto& world = Get<Application>().colliders;
        const Vector2 corner = world.ToWorld({0, 0});
        // World units per pixel. If pixel (0, 0) is at (-5, -9) and pixel (1000, 1000) at (5, 1),
        // a unit is 0.01, and a box 2 wide with its minimum at (-4, -8) becomes 200 pixels wide at
        // (100, 100).
        const Vector2 unit = (world.ToWorld({1000, 1000}) - corner) * 0.001f;
        const Rect bounds = box->WorldBounds();
        const Vector2 min = bounds.Min() - corner;
        return {min.x / unit.x, min.y / unit.y, bounds.width / unit.x, bounds.height / unit.y};
    }

    // A point of this control that nothing covers. Tries the middle first, then other points: the background of a
    // window, for example, is only free at its edges.
    std::optional<Vector2> FindOpenPlace() const {
        constexpr float Parts[] = {0.5f, 0.25f, 0.75f, 0.04f, 0.96f};
        if (!IsActive()) return std::nullopt;
        // The rectangle read next has to match the current layout, for example after ScrollTo.
        Get<Interface>().LayOut();
        const Rect rect = WindowRect();
        const Vector2 window = Get<Interface>().WindowSize();
        // Tries up to 25 points, beginning with the exact middle and then moving sideways at the
        // same height.
        for (const float y : Parts) {
            for (const float x : Parts) {
                const Vector2 place = rect.At({x, y});
                // Points outside the window are skipped, since a player could not touch them.
                if (Rect{0, 0, window.x, window.y}.Contains(place) && IsHitAt(place)) return place;
            }
        }
        return std::nullopt;
    }

    // Asks the interface first and the colliders only if it has nothing there. From the hit object
    // it climbs to the nearest one that handles clicks, so a label inside a button counts as the
    // button, but a smaller button on top of it does not.
    bool IsHitAt(Vector2 place) const {
        const Object* hit = Get<Interface>().HitTest(place);
        if (!hit) hit = Get<Application>().colliders.HitTest(place);
        while (hit && !hit->Get<IPointerClick>()) hit = hit->Parent();
        return hit == m_object.Get();
    }

    void ScrollTo() const {
        const auto* area = m_object->Get<Area>();
        // Goes from the inner lists to the outer ones and reads the rectangles again for each,
        // because an inner list may have moved the control. Controls without an Area are not
        // scrolled.
        for (Object* above = m_object->Parent(); area && above; above = above->Parent()) {
            auto* list = above->Get<ScrollView>();
            if (!list) continue;
            const auto& window = *above->Get<Area>();
            const Rect seen = window.WindowRect();
            const Rect rect = area->WindowRect();
            // A visible centre is enough. The test for an empty window also prevents a division by
            // zero below.
            if (seen.Contains(rect.Center()) || seen.IsEmpty()) continue;
            // Converts pixels to the units of the list. With a window 400 pixels high, 200 units
            // in local size and centred at 300, a control centred at 100 needs (300 - 100) * 200 /
            // 400 = 100 units more. The sign is reversed for horizontal lists.
            const float away = list->direction == Direction::Vertical
                                   ? (seen.Center().y - rect.Center().y) * window.LocalRect().height / seen.height
                                   : (rect.Center().x - seen.Center().x) * window.LocalRect().width / seen.width;
            list->SetPosition(std::clamp(list->Position() + away, 0.0f, list->End()));
        }
    }

    const std::string m_id;
    const Handle<Object> m_object;
};

// Stands for all cards at once. The payload, a text from CardMoves, selects the card and the
// places.
class Cards : public MonoUniqueContainer, ServiceUser {
public:
    using ServiceUser::ServiceUser;

    std::string GetUIPath() const override { return "The cards on the table"; }
    std::string GetElementInfo() const override { return GetUIPath(); }
    bool IsActive() const override { return m_table.level != nullptr; }

    bool IsUIObjectClickable(const std::string& payload) override {
        const auto move = CardMoves::Read(payload);
        if (!move || !m_table.level) return false;
        const auto& world = m_table.level->Rules().World();
        // The index checks protect the lookup in the last line, which requires that the card still
        // lies where it lay in the recording.
        return move->cardID.index < world.cardEntities.Length() &&
               move->targetContainerID.index < world.containerEntities.Length() &&
               world.cardEntities[move->cardID].containerID == move->sourceContainerID;
    }

    // Cards need no highlight, because a moving card is easy to see.
    Task<> PlayHighlightAnimation() override { co_return; }

    Task<bool> TryMakeUserInteraction(std::string payload) override {
        constexpr double Longest = 10;
        // Also guarantees that the payload can be parsed and that a level exists, which the lines
        // below rely on.
        if (!IsUIObjectClickable(payload)) co_return false;
        auto& frame = Get<Frame>();
        Session::PlayedLevel* const level = m_table.level;
        SingleLevel::TouchPlayer hand(Get<TouchInput>(), level->Board(), level->Rules().World());
        hand.Begin(*CardMoves::Read(payload), {});
        for (const double end = frame.Time() + Longest; frame.Time() < end;) {
            co_await frame.Next(FramePhase::EarlyUpdate);
            // `hand` works on the board of the old level, so it must not advance once the level
            // has been replaced or closed.
            if (m_table.level != level) co_return false;
            if (hand.Advance(frame.Delta())) co_return true;
        }
        co_return false;
    }

private:
    const Session::CurrentLevel& m_table = Get();
};

}

// ---- The container

ComponentsContainer::~ComponentsContainer() {
    // The handler captures `this`. It is removed only if Listen has installed it.
    if (m_moves) Get<TouchInput>().onClick = {};
}

void ComponentsContainer::Listen() {
    m_moves.emplace(Services());
    m_moved = m_moves->moved.Subscribe([this](const std::string& move) { Interacted.Fire({CardsId, move}); });
    // This runs before the control handles the click, because the click may close the window. The control's id could no
    // longer be found then.
    Get<TouchInput>().onClick = [this](Object& touched) { ReportTouch(touched); };
}

void ComponentsContainer::ReportTouch(Object& touched) {
    const auto* button = touched.Get<Button>();
    const auto* toggle = touched.Get<Toggle>();
    // For an object with both, the button decides. An object with neither is not reported.
    const bool answers =
        Interface::IsInteractable(touched) && (button ? button->interactable : toggle && toggle->interactable);
    const std::string id = IdOf(touched);
    const bool isOurs = id.starts_with("QuickCheatsOverlay") || id.starts_with("ServerTimeCheatsMgui");
    if (answers && !isOurs) Interacted.Fire({id, std::nullopt});
}

// Creates a new element for each call, owned by the caller, or returns null if no object has this
// id.
std::unique_ptr<MonoUniqueContainer> ComponentsContainer::TryGetContainer(const std::string& id) const {
    if (id == CardsId) return std::make_unique<Cards>(Services());
    Object* found = FindById(Get<World>().Root(), id);
    return found ? std::make_unique<Control>(Services(), id, *found) : nullptr;
}

std::string ComponentsContainer::GetUIPath(const std::string& id) const {
    const auto element = TryGetContainer(id);
    return element ? element->GetUIPath() : std::string();
}

std::string ComponentsContainer::GetElementInfo(const std::string& id) const {
    const auto element = TryGetContainer(id);
    return element ? element->GetElementInfo() : "Element with ID '" + id + "' not found in container registry.";
}

}
