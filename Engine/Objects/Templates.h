#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

#include "Engine/Events/DisposableAction.h"
#include "Engine/Objects/ComponentTypes.h"
#include "Engine/Objects/Object.h"

namespace Engine {

// An error in the file of a template or of animation clips.
class TemplateError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Creates screens and items from templates. A template is an XML file that lists objects, their components and the
// members of the components:
//
//     <template size="big">
//         <object name="Panel" position="0 40">
//             <Image sprite="panel"/>
//             <use template="Common/GreenButton" name="Play" text="Menu/Play" size="$size">
//                 <object name="Badge"> ... </object>
//             </use>
//         </object>
//     </template>
//
// Elements whose names begin with a capital letter are components. `use` inserts another template. Everything inside
// `use` is added to the outermost object of that template; if a component exists there already, its members are changed.
// `with object="Panel/Title"` does the same to an object further inside.
//
// A template declares its parameters as attributes of the `template` element, with their default values, and uses them
// as "$name", also inside a longer text. A default value may use the parameters before it. An attribute of `use` sets
// the parameter with the same name. If the used template has no such parameter, the attribute is set on its outermost
// object. The parameter `look` is passed on to used templates automatically.
class Templates {
public:
    // The address of a file is its path in `folder`, without ".xml".
    Templates(std::filesystem::path folder, const ComponentTypes& types);
    ~Templates();

    using Parameters = std::map<std::string, std::string, std::less<>>;

    // If the template is wrong, throws TemplateError and adds nothing.
    Object& Create(std::string_view address, Object& parent, const Parameters& parameters = {});

    // Adds a template that is not in the folder, such as a downloaded one, until the returned object is destroyed. Throws
    // TemplateError if the text cannot be parsed or the address is in use.
    DisposableAction AddTemporarily(std::string address, std::string text);

    bool Exists(std::string_view address) const;
    std::vector<std::string> Addresses() const;
    // The text of the template's first comment.
    std::string About(std::string_view address);

    // Removes all files from the cache that have changed on the disk, so that the next `Create` uses the new version.
    // Returns true if there were any.
    bool Refresh();
    // Removes a file from the cache.
    void Forget(std::string_view address);

private:
    struct File;
    struct Place;

    const File& Load(std::string_view address);

    std::unique_ptr<Object> Build(std::string_view address, Engine::World& world, const Parameters& given);
    void Fill(Object& object, const Place& place);
    void Use(Object& parent, const Place& place);
    void SetAttributes(Object& object, const Place& place);
    void SetMembers(Object& object, const Place& place);
    static Component& GetOrCreate(Object& object, const ComponentTypes::Type& type);
    static void SetMember(const ComponentTypes::Type& type, Component& component, std::string_view name,
                          const std::string& value, const Place& place);
    static void Resolve(Object& object, std::string_view address);

    std::filesystem::path m_folder;
    const ComponentTypes& m_types;
    std::map<std::string, std::unique_ptr<File>, std::less<>> m_files;
    int m_depth = 0;
};

}
