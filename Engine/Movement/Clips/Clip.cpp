#include "Engine/Movement/Clips/Clip.h"

#include "Engine/Movement/Clips/MemberNumbers.h"
#include "Engine/Movement/Words.h"

#include <algorithm>

namespace Engine::Movement {

RECORD_MEMBERS(ClipEvent, "event", at, name, number)
RECORD_MEMBERS_BUT((tracks, events), Clip, "clip", name, next, loops, length, rate)
RECORD_MEMBERS(ClipChange, "change", from, to, when, over)

bool ClipField::IsNumeric() const { return kind != Kind::Member || Movement::IsNumeric(*member.type); }

bool ClipField::IsSmooth() const {
    if (kind != Kind::Member) return kind != Kind::Active;
    return IsNumeric() && member.type->kind != ValueKind::Bool && member.type->names.empty();
}

bool ClipField::operator==(const ClipField& other) const {
    return object == other.object && kind == other.kind && axes == other.axes && component == other.component &&
           member.offset == other.member.offset;
}

Numbers ClipTrack::At(float time) const {
    const auto next = std::ranges::upper_bound(keys, time, {}, &ClipKey::time);
    if (next == keys.begin()) return next->numbers;
    const ClipKey& last = *(next - 1);
    if (next == keys.end()) return last.numbers;
    const double part = Evaluate(next->ease, (time - last.time) / (next->time - last.time));
    Numbers numbers;
    for (std::size_t i = 0; i < numbers.size(); ++i) numbers[i] = std::lerp(last.numbers[i], next->numbers[i], part);
    return numbers;
}

const std::string& ClipTrack::TextAt(float time) const {
    const auto next = std::ranges::upper_bound(keys, time, {}, &ClipKey::time);
    return next == keys.begin() ? next->text : (next - 1)->text;
}

bool ClipCondition::IsTrueFor(float value) const {
    switch (compare) {
        case Compare::Equal:
            return value == number;
        case Compare::NotEqual:
            return value != number;
        case Compare::Less:
            return value < number;
        default:
            return value > number;
    }
}

bool FromText(std::string_view text, ClipCondition& condition) {
    using Compare = ClipCondition::Compare;
    if (text.starts_with('!')) {
        condition = {std::string(text.substr(1)), Compare::Equal, 0};
        return text.size() > 1;
    }
    for (const auto& [sign, compare] : {std::pair{'=', Compare::Equal}, {'<', Compare::Less}, {'>', Compare::Greater}}) {
        if (text.find(sign) == std::string_view::npos) continue;
        const std::string_view name = TakeUntil(text, sign);
        condition = {std::string(name), compare, 0};
        return !name.empty() && SetFromText(ValueTypeOf<float>, text, &condition.number);
    }
    condition = {std::string(text), Compare::NotEqual, 0};
    return !text.empty();
}

const Clip* ClipSet::Find(std::string_view name) const {
    const auto found = std::ranges::find(clips, name, &Clip::name);
    return found == clips.end() ? nullptr : &*found;
}

}
