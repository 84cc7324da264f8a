#include "Engine/Movement/Clips/ClipLibrary.h"

#include "Engine/Movement/Clips/MemberNumbers.h"
#include "Engine/Movement/Words.h"
#include "Engine/Objects/XmlFile.h"

#include <algorithm>
#include <bit>

namespace Engine::Movement {

namespace {

class ClipReader {
public:
    ClipReader(const XmlFile& file, const ComponentTypes& types) : m_file(file), m_types(types) {}

    ClipSet Read() {
        for (const pugi::xml_node node : m_file.Top().children()) {
            const std::string_view kind = node.name();
            if (kind == "clip") {
                m_set.clips.push_back(ReadClip(node));
            } else if (kind == "go") {
                m_set.changes.push_back(ReadRecord<ClipChange>(node));
            } else {
                m_file.Fail(node, "only 'clip' and 'go' are allowed here, not '" + std::string(kind) + "'");
            }
        }
        CheckNames();
        return std::move(m_set);
    }

private:
    template <typename T>
    T ReadRecord(pugi::xml_node node) {
        T record;
        for (const pugi::xml_attribute attribute : node.attributes()) {
            const RecordMember member = T::Describe().Find(attribute.name());
            if (!member.type) m_file.Fail(node, std::string("'") + attribute.name() + "' is not allowed here");
            if (!SetFromText(*member.type, attribute.value(), member.In(&record))) FailValue(node, attribute);
        }
        return record;
    }

    [[noreturn]] void FailValue(pugi::xml_node node, pugi::xml_attribute attribute) {
        m_file.Fail(node, "'" + std::string(attribute.name()) + "' cannot be '" + attribute.value() + "'");
    }

    Clip ReadClip(pugi::xml_node node) {
        auto clip = ReadRecord<Clip>(node);
        for (const pugi::xml_node child : node.children()) {
            const std::string_view kind = child.name();
            if (kind == "event") {
                const auto event = ReadRecord<ClipEvent>(child);
                clip.events.insert(std::ranges::upper_bound(clip.events, event.at, {}, &ClipEvent::at), event);
                clip.length = std::max(clip.length, event.at);
            } else if (kind == "move") {
                for (const pugi::xml_attribute attribute : child.attributes()) {
                    if (attribute.name() == std::string_view("object")) continue;
                    clip.tracks.push_back(ReadTrack(child, attribute));
                    clip.length = std::max(clip.length, clip.tracks.back().keys.back().time);
                }
            } else {
                m_file.Fail(child, "only 'move' and 'event' are allowed in a clip, not '" + std::string(kind) + "'");
            }
        }
        return clip;
    }

    ClipTrack ReadTrack(pugi::xml_node node, pugi::xml_attribute attribute) {
        ClipField field = ReadField(node, attribute.name());
        ClipTrack track;
        for (std::string_view text = attribute.value(); !text.empty() || track.keys.empty();) {
            std::string_view value = TakeUntil(text, ';');
            ClipKey key;
            if (value.find(':') != std::string_view::npos) {
                if (!SetFromText(ValueTypeOf<float>, TakeUntil(value, ':'), &key.time)) FailValue(node, attribute);
            }
            const bool isInOrder = track.keys.empty() || key.time > track.keys.back().time;
            if (!isInOrder || !ReadValue(field, value, key)) FailValue(node, attribute);
            track.keys.push_back(std::move(key));
        }
        const auto known = std::ranges::find(m_set.fields, field);
        track.field = static_cast<std::size_t>(known - m_set.fields.begin());
        if (known == m_set.fields.end()) m_set.fields.push_back(std::move(field));
        return track;
    }

    // Parses the name of a value, such as "position", "offset.y" or "Image.color.a".
    ClipField ReadField(pugi::xml_node node, std::string_view name) {
        using Kind = ClipField::Kind;
        ClipField field{.object = node.attribute("object").value()};
        const std::string_view whole = name;
        std::string_view word = TakeUntil(name, '.');
        const bool isComponent = !word.empty() && word[0] >= 'A' && word[0] <= 'Z';
        if (word == "position") {
            field.kind = Kind::Position;
            field.axes = Axes::XY;  // z is only used for sorting
        } else if (word == "rotation") {
            field.kind = Kind::Rotation;
        } else if (word == "scale") {
            field.kind = Kind::Scale;
        } else if (word == "active") {
            field.kind = Kind::Active;
        } else {
            field.kind = Kind::Member;
            field.component = isComponent ? m_types.Find(word) : m_types.Place();
            if (isComponent) word = TakeUntil(name, '.');
            if (field.component) field.member = field.component->record.Find(word);
            const ValueType* type = field.member.type;
            const bool canMove = type && (IsNumeric(*type) || type->kind == ValueKind::Text);
            if (!canMove) m_file.Fail(node, "there is no '" + std::string(whole) + "' to move");
        }
        if (name.empty()) return field;

        const std::size_t axis = std::string_view("xyza").find(name);
        if (name.size() != 1 || axis == std::string_view::npos || !field.IsNumeric()) {
            m_file.Fail(node, "there is no '" + std::string(whole) + "' to move");
        }
        field.axes = static_cast<Axes>(1 << axis);
        return field;
    }

    static bool ReadValue(const ClipField& field, std::string_view value, ClipKey& key) {
        if (!field.IsNumeric()) {
            key.text = value;
            return true;
        }
        const std::size_t last = value.find_last_of(' ');
        if (last != std::string_view::npos && SetFromText(ValueTypeOf<Ease>, value.substr(last + 1), &key.ease)) {
            value = Trim(value.substr(0, last));
        }
        if (!field.IsSmooth()) key.ease = Ease::Hold;
        if (const int axis = std::countr_zero(static_cast<unsigned>(field.axes));
            field.axes == static_cast<Axes>(1 << axis)) {
            return SetFromText(ValueTypeOf<double>, value, &key.numbers[static_cast<std::size_t>(axis)]);
        }
        switch (field.kind) {
            case ClipField::Kind::Member:
                return NumbersFromText(*field.member.type, value, key.numbers);
            case ClipField::Kind::Active:
                return NumbersFromText(ValueTypeOf<bool>, value, key.numbers);
            case ClipField::Kind::Rotation:
                // A single number is a rotation about the z axis.
                if (SetFromText(ValueTypeOf<double>, value, &key.numbers[2])) return true;
                [[fallthrough]];
            default:
                return NumbersFromText(ValueTypeOf<Vector3>, value, key.numbers);
        }
    }

    void CheckNames() {
        if (m_set.clips.empty()) m_file.Fail(m_file.Top(), "there is no clip");
        for (const pugi::xml_node node : m_file.Top().children()) {
            const std::string name = node.attribute("name").value();
            if (node.name() == std::string_view("clip") && std::ranges::count(m_set.clips, name, &Clip::name) != 1) {
                m_file.Fail(node, "there are several clips '" + name + "'");
            }
            if (node.name() == std::string_view("go") && !node.attribute("to")) m_file.Fail(node, "'to' is missing");
            for (const char* word : {"next", "from", "to"}) {
                const std::string other = node.attribute(word).value();
                if (!other.empty() && !m_set.Find(other)) m_file.Fail(node, "there is no clip '" + other + "'");
            }
        }
    }

    const XmlFile& m_file;
    const ComponentTypes& m_types;
    ClipSet m_set;
};

}

struct ClipLibrary::Entry {
    Entry(const std::filesystem::path& folder, std::string_view address, const ComponentTypes& types)
        : file(folder, address, "clips"), set(ClipReader(file, types).Read()) {}
    XmlFile file;
    ClipSet set;
};

ClipLibrary::ClipLibrary(std::filesystem::path folder, const ComponentTypes& types)
    : m_folder(std::move(folder)), m_types(types) {}
ClipLibrary::~ClipLibrary() = default;

const ClipSet& ClipLibrary::Load(std::string_view address) {
    auto found = m_entries.find(address);
    if (found == m_entries.end()) {
        found = m_entries.emplace(address, std::make_unique<Entry>(m_folder, address, m_types)).first;
    }
    return found->second->set;
}

bool ClipLibrary::Refresh() {
    const std::size_t before = m_outdated.size();
    for (auto entry = m_entries.begin(); entry != m_entries.end();) {
        if (entry->second->file.IsCurrent()) {
            ++entry;
        } else {
            m_outdated.push_back(std::move(entry->second));
            entry = m_entries.erase(entry);
        }
    }
    return m_outdated.size() > before;
}

}
