#include "Modules/Isometric/IsometricTypes.h"

#include "Engine/Frame/Jobs.h"
#include "Modules/Isometric/Floor/IsoNineSliceRenderer.h"
#include "Modules/Isometric/Floor/IsoWorld.h"
#include "Modules/Isometric/Frames/PlayModeExecuteDriver.h"
#include "Modules/Isometric/Models/IsoCubeLight.h"
#include "Modules/Isometric/Models/IsoModelMesh.h"
#include "Modules/Isometric/Models/IsoModelRenderer.h"
#include "Modules/Isometric/Models/IsoSpriteRotator.h"
#include "Modules/Isometric/Sorting/IsoChildrenSorter.h"
#include "Modules/Isometric/Sorting/IsoFootprint.h"
#include "Modules/Isometric/Sorting/IsoSortable.h"

namespace Velmora::Isometric {

void AddIsometricTypes(Engine::Application& application, std::shared_ptr<Graphics::SharedGraphics> graphics) {
    auto& types = application.types;
    auto& scene = application.scene;
    types.Add<IsoWorld>("IsoWorld");
    types.Add<IsoFootprint>("IsoFootprint");
    types.Add<IsoNineSliceProfile>("IsoNineSliceProfile");
    types.Add<IsoNineSliceRenderer>("IsoNineSliceRenderer",
                                    [&scene, graphics] { return std::make_unique<IsoNineSliceRenderer>(scene, *graphics); });
    types.Add<IsoCubeLight>("IsoCubeLight");
    types.Add<IsoModelMesh>("IsoModelMesh", scene);
    types.Add<IsoModelRenderer>("IsoModelRenderer");
    types.Add<IsoSpriteRotator>("IsoSpriteRotator");
    types.Add<IsoSortable>("IsoSortable", [driver = std::make_shared<PlayModeExecuteDriver>(application.frame)] {
        return std::make_unique<IsoSortable>(*driver);
    });
    types.Add<IsoChildrenSorter>("IsoChildrenSorter", [jobs = std::make_shared<Engine::Jobs>(), &frame = application.frame] {
        return std::make_unique<IsoChildrenSorter>(frame, *jobs);
    });
}

}
