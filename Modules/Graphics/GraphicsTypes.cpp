#include "Modules/Graphics/GraphicsTypes.h"

#include "Modules/Graphics/CustomSpriteRenderer.h"
#include "Modules/Graphics/Optimizer/OptimizedImage.h"
#include "Modules/Graphics/Optimizer/OptimizedSpriteRenderer.h"
#include "Modules/Graphics/Recolouring/GradientRender.h"
#include "Modules/Graphics/Recolouring/LutRenderer.h"
#include "Modules/Graphics/SpriteShape/BakeSpriteShape.h"

namespace Velmora::Graphics {

std::shared_ptr<SharedGraphics> AddGraphicsTypes(Engine::Application& application) {
    auto graphics = std::make_shared<SharedGraphics>(application.sprites.changed);
    const auto add = [&]<class T>(std::string name, auto&... parts) {
        application.types.Add<T>(std::move(name),
                                 [&parts..., graphics] { return std::make_unique<T>(parts..., *graphics); });
    };
    add.operator()<CustomSpriteRenderer>("CustomSpriteRenderer", application.scene);
    add.operator()<OptimizedSpriteRenderer>("OptimizedSpriteRenderer", application.scene);
    add.operator()<BakeSpriteShape>("BakeSpriteShape", application.scene);
    add.operator()<SpriteShapeController>("SpriteShapeController", application.scene);
    add.operator()<GradientRender>("GradientRender");
    add.operator()<LutRenderer>("LutRenderer");
    // What needs nothing of that.
    const auto addAlone = [&]<class T>(std::string name, auto& part) {
        application.types.Add<T>(std::move(name), [&part] { return std::make_unique<T>(part); });
    };
    addAlone.operator()<MeshRenderer>("MeshRenderer", application.scene);
    addAlone.operator()<SpriteShapeRenderer>("SpriteShapeRenderer", application.scene);
    addAlone.operator()<OptimizedImage>("OptimizedImage", application.interface);
    return graphics;
}

}
