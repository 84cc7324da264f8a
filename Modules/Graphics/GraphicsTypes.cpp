#include "Modules/Graphics/GraphicsTypes.h"

#include "Modules/Graphics/CustomSpriteRenderer.h"
#include "Modules/Graphics/GradientRender.h"
#include "Modules/Graphics/LutRenderer.h"

namespace Velmora::Graphics {

std::shared_ptr<SharedGraphics> AddGraphicsTypes(Engine::Application& application) {
    auto graphics = std::make_shared<SharedGraphics>(application.sprites.changed);
    const auto add = [&]<class T>(std::string name, auto&... parts) {
        application.types.Add<T>(std::move(name),
                                 [&parts..., graphics] { return std::make_unique<T>(parts..., *graphics); });
    };
    add.operator()<CustomSpriteRenderer>("CustomSpriteRenderer", application.scene);
    add.operator()<GradientRender>("GradientRender");
    add.operator()<LutRenderer>("LutRenderer");
    return graphics;
}

}
