#include "Modules/Graphics/GraphicsTypes.h"

#include "Modules/Graphics/CustomSpriteRenderer.h"
#include "Modules/Graphics/Optimizer/OptimizedImage.h"
#include "Modules/Graphics/Optimizer/OptimizedSpriteRenderer.h"
#include "Modules/Graphics/Recolouring/GradientRender.h"
#include "Modules/Graphics/Recolouring/LutRenderer.h"
#include "Modules/Graphics/SpriteShape/BakeSpriteShape.h"

namespace Velmora::Graphics {

// Adds a component type whose constructor takes `parts` and the shared graphics, which the type keeps alive.
template <class T>
static void AddShared(Engine::ComponentTypes& types, std::string name, const std::shared_ptr<SharedGraphics>& graphics,
                      auto&... parts) {
    types.Add<T>(std::move(name), [&parts..., graphics] { return std::make_unique<T>(parts..., *graphics); });
}

std::shared_ptr<SharedGraphics> AddGraphicsTypes(Engine::Application& application) {
    auto graphics = std::make_shared<SharedGraphics>(application.sprites.changed);
    auto& types = application.types;
    auto& scene = application.scene;
    types.Add<MeshRenderer>("MeshRenderer", scene);
    AddShared<CustomSpriteRenderer>(types, "CustomSpriteRenderer", graphics, scene);
    AddShared<OptimizedSpriteRenderer>(types, "OptimizedSpriteRenderer", graphics, scene);
    types.Add<OptimizedImage>("OptimizedImage", application.interface);
    AddShared<SpriteShapeController>(types, "SpriteShapeController", graphics, scene);
    types.Add<SpriteShapeRenderer>("SpriteShapeRenderer", scene);
    AddShared<BakeSpriteShape>(types, "BakeSpriteShape", graphics, scene);
    AddShared<GradientRender>(types, "GradientRender", graphics);
    AddShared<LutRenderer>(types, "LutRenderer", graphics);
    return graphics;
}

}
