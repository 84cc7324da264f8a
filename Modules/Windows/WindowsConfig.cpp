#include "Modules/Windows/WindowsConfig.h"

namespace Velmora::Windows {

RECORD_MEMBERS(WindowConfig, "Velmora.Windows.WindowConfig", id, address, viewType, presenterType, section)
RECORD_MEMBERS(WindowsConfig, "Velmora.Windows.WindowsConfig", windows)

}
