#include "Engine/Application/RegisterParts.h"

#include "Engine/Application/Application.h"
#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Composition/ServiceUser.h"

namespace Engine {

void RegisterParts(Application& application, Container& container) {
    container.Instance(application);
    container.Instance(application.frame);
    container.Instance(application.world);
    container.Instance(application.tweens);
    container.Instance(application.sprites).As<ISpriteSource>();
    container.Instance(application.textStyles);
    container.Instance(application.texts);
    container.Instance(application.interface);
    container.Instance(application.touches);
    container.Instance(application.types);
    container.Instance(application.clips);
    container.Instance(application.templates);
    container.Instance(application.windowEvent);
    Register<ServiceShutdown, Activity>(container);
}

}
