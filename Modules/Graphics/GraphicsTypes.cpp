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
    // Adds a component type whose constructor takes `parts`. The type's factory keeps `graphics` alive.
    const auto add = [&]<class T>(std::string name, auto&... parts) {
        application.types.Add<T>(std::move(name), [&parts..., graphics] { return std::make_unique<T>(parts...); });
    };
    auto& scene = application.scene;
    add.operator()<MeshRenderer>("MeshRenderer", scene);
    add.operator()<CustomSpriteRenderer>("CustomSpriteRenderer", scene, *graphics);
    add.operator()<OptimizedSpriteRenderer>("OptimizedSpriteRenderer", scene, *graphics);
    add.operator()<OptimizedImage>("OptimizedImage", application.interface);
    add.operator()<SpriteShapeController>("SpriteShapeController", scene, *graphics);
    add.operator()<SpriteShapeRenderer>("SpriteShapeRenderer", scene);
    add.operator()<BakeSpriteShape>("BakeSpriteShape", scene, *graphics);
    add.operator()<GradientRender>("GradientRender", *graphics);
    add.operator()<LutRenderer>("LutRenderer", *graphics);
    return graphics;
}

}
