#pragma once

#include "Engine/Movement/Clips/Clip.h"

#include <filesystem>
#include <map>
#include <memory>

namespace Engine {
class XmlFile;
}

namespace Engine::Movement {

// Clips as data. A file holds those of one thing, the first being the one that it starts with:
//
//     <clips>
//         <clip name="Closed">
//             <move object="Root/Face" active="false"/>
//         </clip>
//         <clip name="Flip" next="Open">
//             <move object="Root" rotation="0: 0; 0.15: 0 90 0 InQuad; 0.3: 0 OutQuad" scale="0: 1; 0.15: 1.1; 0.3: 1"/>
//             <move object="Root/Face" active="0: false; 0.15: true"/>
//             <event at="0.3" name="Flipped" number="9"/>
//         </clip>
//         <clip name="Open"/>
//         <clip name="Glow" loops="true" rate="30">
//             <move object="Root/Glow" SpriteRenderer.color.a="0: 0.4; 0.5: 1; 1: 0.4"/>
//         </clip>
//         <go from="Open" to="Glow" when="Picked" over="0.1"/>
//         <go from="Glow" to="Open" when="!Picked"/>
//         <go to="Closed" when="Hide, Count &lt; 3"/>
//     </clips>
//
// What is moved is written as in templates: the words of objects, the members of their place, and after a dot those of
// components; a further dot picks one axis. (In the interface it is `offset` that moves things.) Each key is a time, a
// value and the ease with which it is reached; one value alone holds from the start. A clip lasts until its last key or
// event, unless it says `length`. With a `rate` it moves only so often in a second: for what drifts for ever and slower than
// about a pixel a frame. All such clips move in the same frame, so that hardly anything is drawn in the others.
//
// A clip that is left early leaves everything as it would have been at its end. So it need not care what comes next.
class ClipLibrary {
public:
    // Reads files below `folder`; an address is the path there without ".xml".
    ClipLibrary(std::filesystem::path folder, const ComponentTypes& types);
    ~ClipLibrary();

    // Throws TemplateError with file and line when something is wrong. What it gives lives as long as the library.
    const ClipSet& Load(std::string_view address);

    // Forgets every file that has changed on the disk, so that the next animator shows it. True if there was any.
    bool Refresh();

private:
    struct Entry;
    std::filesystem::path m_folder;
    const ComponentTypes& m_types;
    std::map<std::string, std::unique_ptr<Entry>, std::less<>> m_entries;
    std::vector<std::unique_ptr<Entry>> m_outdated;
};

}

namespace Engine {
using Movement::ClipLibrary;
}
