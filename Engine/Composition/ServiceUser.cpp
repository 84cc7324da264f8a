#include "Engine/Composition/ServiceUser.h"

#include "Engine/Frame/Frame.h"

namespace Engine {

const Clock& ClockOf(Container& services) { return services.Get<Frame>().Clock(); }
const ErrorReporter& ErrorReporterOf(Container& services) { return services.Get<Frame>().Errors(); }

}
