#pragma once

#include "Engine/Movement/Clips/Clip.h"

#include <filesystem>
#include <map>
#include <memory>

namespace Engine {
class XmlFile;
}

namespace Engine::Movement {

// Loads animation clips from XML files. A file has all clips for one kind of object. The first clip is the start clip,
// unless the animator names another one:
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
// Values are named as in templates: `position`, `rotation`, `scale` or `active` of an object, `Component.member`, or
// only `member` for a member of the object's Area. A suffix such as `.x` selects one axis. In the interface, objects
// are moved with `offset` instead of `position`. Each key has a time, a value and the ease with which the value is
// reached. A value without a time is set at the start. A clip ends with its last key or event. A `length` can
// only make it longer. With a `rate`, the clip is updated only that many times per second. This is meant for endless
// animations that move by less than about a pixel per frame. All clips with the same rate are updated in the same
// frames, so there is hardly anything to draw in the frames between.
//
// If a clip is interrupted by another one, its values still get their final state, except those that the new clip
// changes.
class ClipLibrary {
public:
    // The address of a file is its path in `folder`, without ".xml".
    ClipLibrary(std::filesystem::path folder, const ComponentTypes& types);
    ~ClipLibrary();

    // Throws TemplateError with file and line if the file has an error. The result lives as long as the library.
    const ClipSet& Load(std::string_view address);

    // Forgets all files that have changed on the disk, so that new animators load them again. Returns true if there
    // were any.
    bool Refresh();

private:
    struct Entry;
    std::filesystem::path m_folder;
    const ComponentTypes& m_types;
    std::map<std::string, std::unique_ptr<Entry>, std::less<>> m_entries;
    std::vector<std::unique_ptr<Entry>> m_outdated;  // existing animators still use them
};

}

namespace Engine {
using Movement::ClipLibrary;
}
