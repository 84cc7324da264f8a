#include "Modules/SceneControllers/ControllersConfig.h"

namespace Velmora::SceneControllers {

RECORD_MEMBERS(ControllerConfig, "Velmora.SceneControllers.ControllerConfig", id, address, logicType, behaviourType, section)
RECORD_MEMBERS(ControllersConfig, "Velmora.SceneControllers.ControllersConfig", controllers)

}
