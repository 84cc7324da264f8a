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

// What is wrong with a template, with its file and line: "Windows/Pause.xml:12: a Button has no member 'colour'".
class TemplateError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Screens and items as data. A template is an XML file that names objects, their components and the members of these:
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
// Names in small letters are objects and what is said of them; the others are components. `use` puts another template in
// this place. Its attributes are the parameters that the other declares, with their defaults, at its own top, and uses as
// "$name", also inside a longer text; all others, and everything inside `use`, are added to the template's outermost object, where a component that
// is there already gets the members named anew. `with object="Panel/Title"` does the same to an object further inside.
// A default may use the parameters before it. One is handed down without being named: whoever declares `look` gets that of
// the template around it.
class Templates {
public:
    // Reads files below `folder`; an address is the path there without ".xml".
    Templates(std::filesystem::path folder, const ComponentTypes& types);
    ~Templates();

    using Parameters = std::map<std::string, std::string, std::less<>>;

    // A new copy of the template as the last child of `parent`. Throws TemplateError and leaves nothing behind.
    Object& Create(std::string_view address, Object& parent, const Parameters& parameters = {});

    // Adds a template that is no file here, such as a downloaded one, until the result goes. Throws TemplateError if it is
    // wrong or the address is taken.
    DisposableAction Lend(std::string address, std::string text);

    bool Exists(std::string_view address) const;
    std::vector<std::string> Addresses() const;
    // What a template says about itself in its first comment.
    std::string About(std::string_view address);

    // Forgets every file that has changed on the disk, so that the next copy shows it. True if there was any.
    bool Refresh();
    // Frees what is kept of a file. The next copy reads it again.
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
    static Component& Provide(Object& object, const ComponentTypes::Type& type);
    static void SetMember(const ComponentTypes::Type& type, Component& component, std::string_view name,
                          const std::string& value, const Place& place);
    static void Resolve(Object& object, std::string_view address);

    std::filesystem::path m_folder;
    const ComponentTypes& m_types;
    std::map<std::string, std::unique_ptr<File>, std::less<>> m_files;
    int m_depth = 0;
};

}
