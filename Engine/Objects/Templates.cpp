/*
 * Turns XML templates into objects. `Create` lets `Build` load a file and settle its parameters,
 * and `Fill` then walks the elements, setting attributes, adding components and children, and
 * going back to `Build` through `Use` for each nested template. The new objects hang outside the
 * world's tree meanwhile, so they are inactive and their components do not awake. Only when the
 * whole tree stands does `Resolve` connect the references, and only then is it added to the
 * parent. An error thrown on the way therefore discards the unfinished objects and leaves the
 * parent unchanged.
 */
#include "Engine/Objects/Templates.h"

#include <algorithm>

#include "Engine/Objects/World.h"
#include "Engine/Objects/XmlFile.h"
#include "Engine/Records/RecordValue.h"

namespace Engine {

namespace {

constexpr int MaximumDepth = 32;

// Names that begin with a small letter are kept for the format itself, so a misspelt "objekt" is
// reported as unexpected and not as a missing component.
bool IsObjectWord(std::string_view name) { return !name.empty() && name[0] >= 'a' && name[0] <= 'z'; }

}

struct Templates::File : XmlFile {
    using XmlFile::XmlFile;
};

// An element of a template file, with the values of the template's parameters.
struct Templates::Place {
    // A place only refers to its file and parameters, so it must not outlive the `Build` call that
    // holds them, and the file must stay in the cache meanwhile.
    const File& file;
    pugi::xml_node node;
    const Parameters& parameters;

    Place Inside(pugi::xml_node child) const { return {file, child, parameters}; }
    [[noreturn]] void Fail(const std::string& message) const { file.Fail(node, message); }

    // The value of an attribute, with every "$name" replaced by the value of that parameter. A "$" without a letter
    // after it is kept.
    std::string ValueOf(pugi::xml_attribute attribute) const {
        std::string value = attribute.value();
        for (size_t at = value.find('$'); at != std::string::npos; at = value.find('$', at)) {
            // A name ends at the first character that is not a letter: "$size2" is the parameter
            // `size` followed by a 2.
            size_t end = at + 1;
            while (end < value.size() && std::isalpha(static_cast<unsigned char>(value[end]))) ++end;
            if (end == ++at) continue;
            const auto found = parameters.find(value.substr(at, end - at));
            if (found == parameters.end()) Fail("there is no parameter '" + value.substr(at, end - at) + "'");
            value.replace(at - 1, end - at + 1, found->second);
            // Continues behind the inserted text, so a "$" inside a parameter's value is not
            // replaced again. In "a$size" with `size` = "big", `at` is 2 after the "$", the text
            // becomes "abig" and `at` becomes 2 + 3 - 1 = 4.
            at += found->second.size() - 1;
        }
        return value;
    }
};

Templates::Templates(std::filesystem::path folder, const ComponentTypes& types)
    : m_folder(std::move(folder)), m_types(types) {}
// Defined here because the map can only delete its files where `File` is a complete type.
Templates::~Templates() = default;

DisposableAction Templates::AddTemporarily(std::string address, std::string text) {
    if (Exists(address)) throw TemplateError("there is a template '" + address + "' already");
    m_files.emplace(address, std::make_unique<File>(std::move(text), address, "template"));
    // The action keeps a pointer to this object, so it must run or be dropped before the
    // `Templates` object goes away.
    return DisposableAction([this, address] { m_files.erase(address); });
}

bool Templates::Exists(std::string_view address) const {
    return m_files.contains(address) || std::filesystem::is_regular_file(XmlFile::PathOf(m_folder, address));
}

std::vector<std::string> Templates::Addresses() const {
    std::vector<std::string> addresses;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(m_folder)) {
        if (entry.path().extension() != ".xml") continue;
        // "Common/GreenButton.xml" becomes "Common/GreenButton", with forward slashes on every
        // platform. Temporary templates are not listed, because only the folder is searched.
        addresses.push_back(entry.path().lexically_relative(m_folder).replace_extension().generic_string());
    }
    std::ranges::sort(addresses);
    return addresses;
}

std::string Templates::About(std::string_view address) { return Load(address).About(); }

bool Templates::Refresh() {
    return std::erase_if(m_files, [](const auto& entry) { return !entry.second->IsCurrent(); }) > 0;
}

void Templates::Forget(std::string_view address) {
    const auto found = m_files.find(address);
    // An entry that is not on the disk stays, because `Load` could not read it again from the
    // folder.
    if (found != m_files.end() && found->second->IsOnDisk()) m_files.erase(found);
}

// The reference stays valid while other files are loaded, because the map holds pointers. It ends
// when the entry is erased. If reading fails, nothing is cached.
const Templates::File& Templates::Load(std::string_view address) {
    if (const auto found = m_files.find(address); found != m_files.end()) return *found->second;
    return *m_files.emplace(address, std::make_unique<File>(m_folder, address, "template")).first->second;
}

Object& Templates::Create(std::string_view address, Object& parent, const Parameters& parameters) {
    // An error thrown in `Build` skips its `--m_depth`, so the count must start afresh here.
    m_depth = 0;
    auto object = Build(address, parent.World(), parameters);
    // Must come before `AddChild`, which may run `OnAwake` and `OnEnable` at once. These can then
    // use their references.
    Resolve(*object, address);
    return parent.AddChild(std::move(object));
}

std::unique_ptr<Object> Templates::Build(std::string_view address, Engine::World& world, const Parameters& given) {
    const File& file = Load(address);
    const pugi::xml_node top = file.Top();
    Parameters parameters = given;
    for (const auto parameter : top.attributes()) {
        // Given values win over defaults. Defaults are worked out in the order of the file, so
        // with size="4" wide="$size 2" and a given `size` of 8, `wide` becomes "8 2".
        if (parameters.contains(std::string_view(parameter.name()))) continue;
        std::string standard = Place{file, top, parameters}.ValueOf(parameter);
        parameters.emplace(parameter.name(), std::move(standard));
    }

    const auto outermost = top.first_child();
    const Place place{file, outermost, parameters};
    if (!outermost || outermost.next_sibling())
        Place{file, top, parameters}.Fail("a template must contain exactly one element");
    // A template that uses itself gets here with a depth of 33 and fails, instead of recursing
    // until the stack is full.
    if (++m_depth > MaximumDepth) place.Fail("templates use each other in a circle");

    // "Common/GreenButton" gives "GreenButton". Without a slash, `npos + 1` wraps to 0 and the
    // whole address is the name.
    const std::string name(address.substr(address.rfind('/') + 1));
    std::unique_ptr<Object> object;
    if (outermost.name() == std::string_view("use")) {
        // `holder` is a temporary parent, because `Use` needs one.
        Object holder(world, "");
        Use(holder, place);
        object = holder.Children()[0]->Detach();
        // Otherwise the object would keep the name it got from the inner template.
        if (!outermost.attribute("name")) object->SetName(name);
    } else if (outermost.name() == std::string_view("object")) {
        object = std::make_unique<Object>(world, name);
        Fill(*object, place);
    } else {
        place.Fail("a template must contain an 'object' or a 'use'");
    }
    --m_depth;
    return object;
}

void Templates::Fill(Object& object, const Place& place) {
    // Attributes come first, then the elements in their order. A `with` can therefore only find
    // objects that the used template or earlier elements have created.
    SetAttributes(object, place);
    for (const auto node : place.node.children()) {
        const std::string_view name = node.name();
        const Place inside = place.Inside(node);
        if (name == "object") {
            Fill(object.AddChild("Object"), inside);
        } else if (name == "use") {
            Use(object, inside);
        } else if (name == "with") {
            // The path is taken as written, without replacing parameters.
            Object* other = object.Find(node.attribute("object").value());
            if (!other) inside.Fail("there is no object '" + std::string(node.attribute("object").value()) + "'");
            Fill(*other, inside);
        } else if (name.empty()) {
            inside.Fail("an object cannot contain text");
        } else if (IsObjectWord(name)) {
            inside.Fail("unexpected '" + std::string(name) + "'");
        } else {
            SetMembers(object, inside);
        }
    }
}

void Templates::Use(Object& parent, const Place& place) {
    const std::string address = place.ValueOf(place.node.attribute("template"));
    // An error from loading is reported again at the `use` element, so that the message points to
    // the place that names the template.
    const File& used = [&]() -> const File& {
        try {
            return Load(address);
        } catch (const TemplateError& error) {
            place.Fail(error.what());
        }
    }();
    // Only attributes that the used template declares become parameters. `SetAttributes` puts the
    // others on the outermost object.
    Parameters given;
    for (const auto parameter : used.Top().attributes()) {
        if (const auto attribute = place.node.attribute(parameter.name()))
            given[parameter.name()] = place.ValueOf(attribute);
    }
    // `insert` keeps a `look` that was set just above. The value is passed on even if the used
    // template does not declare it, so that it reaches templates further inside.
    if (const auto look = place.parameters.find("look"); look != place.parameters.end()) given.insert(*look);
    // The content of `use` is applied after the template has been built, so it overrides the
    // template's own values.
    Fill(parent.AddChild(Build(address, parent.World(), given)), place);
}

void Templates::SetAttributes(Object& object, const Place& place) {
    const bool isUse = place.node.name() == std::string_view("use");
    const auto parameters = isUse ? Load(place.ValueOf(place.node.attribute("template"))).Top() : pugi::xml_node();
    for (const auto attribute : place.node.attributes()) {
        const std::string_view name = attribute.name();
        // Skips what has been used up already: the address and parameters of a `use`, and the path
        // of a `with`.
        if ((isUse && (name == "template" || parameters.attribute(attribute.name()))) ||
            (name == "object" && place.node.name() == std::string_view("with"))) {
            continue;
        }
        const std::string value = place.ValueOf(attribute);
        // The type of the argument decides how the text is read.
        const auto read = [&]<class T>(T old) {
            if (!SetFromText(ValueTypeOf<T>, value, &old))
                place.Fail("'" + std::string(name) + "' cannot be '" + value + "'");
            return old;
        };
        const auto* type = m_types.Place();
        if (name == "name") {
            object.SetName(value);
        } else if (name == "active") {
            object.SetActive(read(true));
        } else if (name == "position") {
            object.SetPosition(read(Vector3()));
        } else if (name == "rotation") {
            // A single number turns around z: "90" means (0, 0, 90).
            object.SetRotation(value.find(' ') == std::string::npos ? Vector3(0, 0, read(0.0f)) : read(Vector3()));
        } else if (name == "scale") {
            object.SetScale(read(Vector3(1, 1, 1)));
        } else if (type && type->record.Find(name).type) {
            // Other attributes belong to the component that `m_types.Place()` describes, which is
            // created when the first of them is set.
            SetMember(*type, GetOrCreate(object, *type), name, value, place);
        } else {
            place.Fail("an object has no '" + std::string(name) + "'");
        }
    }
}

Component& Templates::GetOrCreate(Object& object, const ComponentTypes::Type& type) {
    for (const auto& component : object.Components()) {
        // Finds only components made here, since the type is noted below. This lets a `use` change
        // a component that its template has already added, instead of adding a second one.
        if (component->m_templateType == &type) return *component;
    }
    auto component = type.make();
    component->m_templateType = &type;
    Component& added = *component;
    object.Add(std::move(component));
    return added;
}

void Templates::SetMembers(Object& object, const Place& place) {
    const std::string name = place.node.name();
    const auto* type = m_types.Find(name);
    if (!type) place.Fail("there is no component '" + name + "'");
    if (place.node.first_child()) place.Fail("a component cannot contain elements or text");
    // Created first, so that it stands before the component that needs it.
    if (type->needsPlace && m_types.Place()) GetOrCreate(object, *m_types.Place());
    Component& component = GetOrCreate(object, *type);
    for (const auto attribute : place.node.attributes()) {
        const std::string value = place.ValueOf(attribute);
        if (attribute.name() == std::string_view("enabled")) {
            if (value != "true" && value != "false") place.Fail("'enabled' cannot be '" + value + "'");
            component.SetEnabled(value == "true");
        } else {
            SetMember(*type, component, attribute.name(), value, place);
        }
    }
}

void Templates::SetMember(const ComponentTypes::Type& type, Component& component, std::string_view name,
                          const std::string& value, const Place& place) {
    const RecordMember member = type.record.Find(name);
    if (!member.type) place.Fail("a " + std::string(type.record.name) + " has no '" + std::string(name) + "'");
    if (!SetFromText(*member.type, value, member.In(type.members(component)))) {
        place.Fail("'" + std::string(name) + "' cannot be '" + value + "'");
    }
}

namespace {

// Values without a `resolve` function have nothing to connect and count as resolved. In a list,
// the first element that fails ends the search.
bool ResolveValue(const ValueType& type, void* value, Component& owner) {
    if (type.resolve) return type.resolve(value, &owner);
    if (type.kind != ValueKind::List || !type.element->resolve) return true;
    for (size_t i = 0, size = type.size(value); i < size; ++i) {
        if (!type.element->resolve(type.at(value, i), &owner)) return false;
    }
    return true;
}

}

// Runs on the complete tree, because a path may lead to an object that comes later in the file or
// lies outside a nested template.
void Templates::Resolve(Object& object, std::string_view address) {
    for (const auto& component : object.Components()) {
        const auto* type = static_cast<const ComponentTypes::Type*>(component->m_templateType);
        // Goes from the component's own record up through its bases, so that inherited members are
        // resolved too.
        for (const auto* record = type ? &type->record : nullptr; record; record = record->base) {
            for (const auto& member : record->members) {
                const auto found = type->record.Find(member.name);
                if (ResolveValue(*found.type, found.In(type->members(*component)), *component)) continue;
                throw TemplateError(std::string(address) + ".xml: the " + std::string(record->name) + " of '" +
                                    object.Name() + "' has the member '" + std::string(member.name) +
                                    "', which refers to a missing object or component");
            }
        }
        // Called once the component's own references are set, but before those of the objects
        // below it are resolved.
        if (type && type->record.afterLoad) type->record.afterLoad(type->members(*component));
    }
    for (const auto& child : object.Children()) Resolve(*child, address);
}

}
