#include "Engine/Movement/Clips/Animator.h"

#include "Engine/Frame/Steps.h"
#include "Engine/Movement/Clips/ClipLibrary.h"
#include "Engine/Movement/Clips/MemberNumbers.h"
#include "Engine/Objects/Templates.h"
#include "Engine/Objects/World.h"

#include <algorithm>
#include <utility>

namespace Engine::Movement {

RECORD_MEMBERS(Animator, "Animator", clips, start, speed, unscaled)

namespace {

// Maximum number of clip changes at the same moment. If there are more, the clip file has a cycle.
constexpr int MaximumHops = 16;

}

void Animator::AfterLoad() {
    m_set = &m_library.Load(clips);
    if (!start.empty() && !m_set->Find(start)) throw TemplateError(clips + ".xml has no clip '" + start + "' to start with");
    m_clip = &StartClip();
    m_bound.clear();
    for (const ClipField& field : m_set->fields) {
        m_bound.push_back(Bind(field));
        BoundField& bound = m_bound.back();
        if (field.IsNumeric()) {
            bound.original = Read(m_bound.size() - 1);
        } else {
            bound.originalText = *static_cast<const std::string*>(field.member.In(bound.record));
        }
    }
}

Animator::BoundField Animator::Bind(const ClipField& field) const {
    Engine::Object* object = Owner().Find(field.object);
    if (!object) {
        throw TemplateError(clips + ".xml animates '" + field.object + "', but there is no such object below '" +
                            Owner().Name() + "'");
    }
    if (!field.component) return {.life = object->Life(), .object = object};
    for (const auto& component : object->Components()) {
        if (void* record = field.component->members(*component)) return {.life = component->Life(), .record = record};
    }
    throw TemplateError(clips + ".xml animates the component " + std::string(field.component->record.name) +
                        ", which the object '" + object->Name() + "' does not have");
}

void Animator::OnAwake() {
    if (!m_set) AfterLoad();
}

void Animator::OnEnable() {
    if (std::exchange(m_playsStartClipOnEnable, false)) Enter(StartClip(), 0, 0);
    Frame& frame = World().Frame();
    m_update = frame.OnPhase(FramePhase::Update, [this, &frame] {
        m_secondsSinceUpdate += static_cast<float>(frame.Delta(unscaled ? TimeKind::Unscaled : TimeKind::Scaled));
        if (m_hasChangedParameters || IsStep(frame, m_clip->rate)) Advance(std::exchange(m_secondsSinceUpdate, 0.0f));
    });
}

void Animator::OnDisable() {
    m_update.End();
    InterruptPlayToEnd();
    ++m_entry;
    if (Owner().IsActive()) return;
    // The object was deactivated, not only this component.
    m_playsStartClipOnEnable = true;
    m_parameters.clear();
}

void Animator::InterruptPlayToEnd() {
    if (auto end = std::exchange(m_end, std::nullopt)) end->SetValue(false);
}

void Animator::Stop() {
    m_isStopped = true;
    InterruptPlayToEnd();
}

const Clip& Animator::StartClip() const {
    const Clip* clip = m_set->Find(start);
    return clip ? *clip : m_set->clips.front();
}

const Clip* Animator::FindClip(std::string_view name) {
    const Clip* clip = Clips().Find(name);
    if (!clip) {
        const TemplateError error(clips + ".xml has no clip '" + std::string(name) + "'");
        World().Frame().Errors().Report(std::make_exception_ptr(error));
    }
    return clip;
}

void Animator::Play(std::string_view name, float startFraction) {
    const Clip* clip = FindClip(name);
    if (!clip) return;
    m_playsStartClipOnEnable = false;
    Enter(*clip, startFraction, 0);
}

void Animator::Show(std::string_view name, float startFraction) {
    Play(name, startFraction);
    Stop();
}

Task<bool> Animator::PlayToEnd(std::string_view name, CancellationToken token) {
    if (!IsActive() || !FindClip(name)) co_return false;
    Play(name);
    m_end.emplace();
    co_return co_await m_end->Wait(std::move(token));
}

void Animator::Reset() {
    m_parameters.clear();
    for (std::size_t i = 0; i < m_bound.size(); ++i) {
        m_bound[i].goal = nullptr;
        if (std::exchange(m_bound[i].isMoved, false)) Write(i, m_bound[i].original, m_bound[i].originalText);
    }
    m_hasEnded = true;
    m_playsStartClipOnEnable = false;
    Enter(StartClip(), 0, 0);
}

void Animator::SetNumber(std::string_view name, float value) {
    m_parameters.insert_or_assign(std::string(name), Parameter{value, false});
    m_hasChangedParameters = true;
}

void Animator::SetTrigger(std::string_view name) {
    // An inactive animator ignores triggers. Otherwise, a trigger could start a clip much later.
    if (!IsActive()) return;
    m_parameters.insert_or_assign(std::string(name), Parameter{1, true});
    m_hasChangedParameters = true;
}

const ClipSet& Animator::Clips() {
    if (!m_set) AfterLoad();
    return *m_set;
}

const Clip& Animator::Current() {
    ApplyChanges();
    return *m_clip;
}

float Animator::Progress() {
    ApplyChanges();
    return m_clip->length > 0 ? static_cast<float>(m_rounds) + m_time / m_clip->length : 1;
}

void Animator::Enter(const Clip& clip, float startFraction, float blendSeconds) {
    if (!m_hasEnded || m_blended < m_blendSeconds) {
        for (const ClipTrack& track : m_clip->tracks) m_bound[track.field].goal = &track.keys.back();
    }
    for (const ClipTrack& track : clip.tracks) m_bound[track.field].goal = nullptr;
    if (blendSeconds > 0) {
        for (std::size_t i = 0; i < m_bound.size(); ++i) m_bound[i].blendFrom = Read(i);
    }
    ++m_entry;
    m_clip = &clip;
    m_time = clip.length * startFraction;
    m_secondsSinceUpdate = 0;
    m_rounds = 0;
    m_nextEvent = 0;
    while (startFraction > 0 && m_nextEvent < clip.events.size() && clip.events[m_nextEvent].at <= m_time) {
        ++m_nextEvent;
    }
    m_blendSeconds = blendSeconds;
    m_blended = 0;
    m_isStopped = false;
    m_hasEnded = false;
    m_hasChangedParameters = true;
    WriteValues();
    InterruptPlayToEnd();
}

// Switches clips by the rules of the clip file until no rule applies any more.
void Animator::ApplyChanges() {
    Clips();  // loads the clips if that hasn't been done yet
    for (int hops = 0; m_hasChangedParameters && !m_isStopped && hops < MaximumHops; ++hops) {
        m_hasChangedParameters = false;
        std::ranges::any_of(m_set->changes, [&](const ClipChange& change) { return TryChange(change); });
    }
}

bool Animator::TryChange(const ClipChange& change) {
    if (!change.from.empty() && change.from != m_clip->name) return false;
    bool isTriggered = false;
    for (const ClipCondition& condition : change.when) {
        const auto parameter = m_parameters.find(condition.parameter);
        const bool isSet = parameter != m_parameters.end();
        if (!condition.IsTrueFor(isSet ? parameter->second.value : 0)) return false;
        isTriggered = isTriggered || (isSet && parameter->second.isTrigger);
    }
    // Only a trigger can restart the current clip. A flag stays set, so it would restart the clip again and again.
    if (change.to == m_clip->name && !isTriggered) return false;
    for (const ClipCondition& condition : change.when) {
        const auto parameter = m_parameters.find(condition.parameter);
        if (parameter != m_parameters.end() && parameter->second.isTrigger) m_parameters.erase(parameter);
    }
    Enter(*m_set->Find(change.to), 0, change.over);
    return true;
}

void Animator::Advance(float seconds) {
    if (m_isStopped) return;
    ApplyChanges();
    const bool isAtRest = m_hasEnded && !m_clip->loops && m_clip->next.empty() && m_blended >= m_blendSeconds;
    if (isAtRest) return;

    float left = std::max(0.0f, seconds * speed);
    m_blended += left;
    for (int hops = 0; hops < MaximumHops; ++hops) {
        const std::uint32_t entry = m_entry;
        const float rest = m_clip->length - m_time;
        m_hasEnded = left >= rest;
        m_time = m_hasEnded ? m_clip->length : m_time + left;
        left = std::max(0.0f, left - rest);
        WriteValues();

        // Take `m_end` before the events fire. Otherwise, a callback that plays another clip would let PlayToEnd return
        // false, although this clip has reached its end.
        auto end = m_hasEnded ? std::exchange(m_end, std::nullopt) : std::nullopt;
        FireEvents();
        if (end) end->SetValue(true);
        if (entry != m_entry || !m_hasEnded) return;

        if (m_clip->loops && m_clip->length > 0) {
            if (left <= 0) return;
            ++m_rounds;
            m_time = 0;
            m_nextEvent = 0;
        } else if (!m_clip->next.empty()) {
            Enter(*m_set->Find(m_clip->next), 0, std::max(0.0f, m_blendSeconds - m_blended));
        } else {
            return;
        }
    }
}

void Animator::FireEvents() {
    const std::uint32_t entry = m_entry;
    while (entry == m_entry && m_nextEvent < m_clip->events.size() && m_clip->events[m_nextEvent].at <= m_time) {
        event.Fire(m_clip->events[m_nextEvent++]);
    }
}

void Animator::WriteValues() {
    const std::uint32_t entry = m_entry;
    const double weight = m_blended < m_blendSeconds ? m_blended / m_blendSeconds : 1;
    for (std::size_t i = 0; i < m_bound.size(); ++i) {
        const ClipKey* goal = m_bound[i].goal;
        if (!goal) continue;
        if (weight == 1) m_bound[i].goal = nullptr;
        Write(i, goal->numbers, goal->text, weight);
        if (entry != m_entry) return;
    }
    for (const ClipTrack& track : m_clip->tracks) {
        m_bound[track.field].isMoved = true;
        if (m_set->fields[track.field].IsNumeric()) {
            WriteNumbers(track.field, track.At(m_time), weight);
        } else {
            WriteText(track.field, track.TextAt(m_time));
        }
        // Activating or deactivating an object may have started another clip.
        if (entry != m_entry) return;
    }
}

void Animator::Write(std::size_t field, const Numbers& numbers, const std::string& text, double weight) {
    if (m_set->fields[field].IsNumeric()) {
        WriteNumbers(field, numbers, weight);
    } else {
        WriteText(field, text);
    }
}

Numbers Animator::Read(std::size_t field) const {
    const ClipField& what = m_set->fields[field];
    const BoundField& bound = m_bound[field];
    if (!*bound.life) return {};
    switch (what.kind) {
        case ClipField::Kind::Position:
            return Parts<Vector3>::Take(bound.object->Position());
        case ClipField::Kind::Rotation:
            return Parts<Vector3>::Take(bound.object->Rotation());
        case ClipField::Kind::Scale:
            return Parts<Vector3>::Take(bound.object->Scale());
        case ClipField::Kind::Active:
            return {bound.object->IsActiveSelf() ? 1.0 : 0.0};
        default:
            return what.IsNumeric() ? TakeNumbers(*what.member.type, what.member.In(bound.record)) : Numbers{};
    }
}

void Animator::WriteNumbers(std::size_t field, const Numbers& numbers, double weight) {
    const ClipField& what = m_set->fields[field];
    const BoundField& bound = m_bound[field];
    if (!*bound.life) return;
    Numbers all = Read(field);
    for (std::size_t i = 0; i < all.size(); ++i) {
        if (!(static_cast<unsigned>(what.axes) >> i & 1)) continue;
        all[i] = weight < 1 && what.IsSmooth() ? std::lerp(bound.blendFrom[i], numbers[i], weight) : numbers[i];
    }
    switch (what.kind) {
        case ClipField::Kind::Position:
            return bound.object->SetPosition(Parts<Vector3>::Put(all));
        case ClipField::Kind::Rotation:
            return bound.object->SetRotation(Parts<Vector3>::Put(all));
        case ClipField::Kind::Scale:
            return bound.object->SetScale(Parts<Vector3>::Put(all));
        case ClipField::Kind::Active:
            return bound.object->SetActive(all[0] != 0);
        case ClipField::Kind::Member:
            return PutNumbers(*what.member.type, all, what.member.In(bound.record));
    }
}

void Animator::WriteText(std::size_t field, const std::string& text) {
    const ClipField& what = m_set->fields[field];
    const BoundField& bound = m_bound[field];
    if (!*bound.life) return;
    auto& member = *static_cast<std::string*>(what.member.In(bound.record));
    if (member == text) return;
    member = text;
    if (const auto derive = what.component->record.afterLoad) derive(bound.record);
}

}
