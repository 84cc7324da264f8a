#include "Engine/Application/EngineTypes.h"

#include "Engine/Application/Application.h"
#include "Engine/Interface/Arrival.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Cover.h"
#include "Engine/Interface/Image.h"
#include "Engine/Interface/Label.h"
#include "Engine/Interface/ParticleImage.h"
#include "Engine/Interface/RecyclingList.h"
#include "Engine/Interface/TextField.h"
#include "Engine/Movement/Clips/Animator.h"
#include "Engine/Scene/Camera.h"
#include "Engine/Scene/ParticleRenderer.h"
#include "Engine/Scene/SpriteGroup.h"
#include "Engine/Scene/SpriteLocalBoundsBinder.h"
#include "Engine/Scene/SpriteRenderer.h"
#include "Engine/Scene/TextRenderer.h"

namespace Engine {

void AddEngineTypes(Application& application) {
    auto& types = application.types;
    const auto add = [&]<class T>(std::string name, auto&... parts) {
        types.Add<T>(std::move(name), [&parts...] { return std::make_unique<T>(parts...); });
    };

    add.operator()<Area>("Area", application.interface);
    types.SetPlace("Area");
    types.Add<Canvas>("Canvas");
    types.Add<CanvasGroup>("CanvasGroup");
    types.Add<Clip>("Clip");
    types.Add<SafeArea>("SafeArea");
    types.Add<Cover>("Cover");
    types.Add<LayoutElement>("LayoutElement");
    types.Add<FitContent>("FitContent");
    types.Add<RowLayout>("RowLayout");
    types.Add<GridLayout>("GridLayout");
    add.operator()<Image>("Image", application.interface);
    add.operator()<Label>("Label", application.interface, application.textStyles, application.texts);
    add.operator()<ParticleImage>("ParticleImage", application.interface, application.frame);
    add.operator()<Button>("Button", application.tweens);
    add.operator()<Arrival>("Arrival", application.tweens);
    add.operator()<Toggle>("Toggle", application.tweens);
    types.Add<Slider>("Slider");
    add.operator()<ScrollView>("ScrollView", application.frame);
    types.Add<RecyclingList>("RecyclingList");
    add.operator()<TextField>("TextField", application.window, application.windowEvent);

    add.operator()<Animator>("Animator", application.clips);

    types.Add<Camera>("Camera");
    add.operator()<SortingGroup>("SortingGroup", application.scene);
    add.operator()<SpriteGroup>("SpriteGroup", application.tweens);
    add.operator()<SpriteRenderer>("SpriteRenderer", application.scene);
    add.operator()<TextRenderer>("TextRenderer", application.scene, application.textStyles, application.texts);
    types.Add<SpriteLocalBoundsBinder>("SpriteLocalBoundsBinder");
    add.operator()<ParticleRenderer>("ParticleRenderer", application.scene, application.frame);
    add.operator()<BoxCollider>("BoxCollider", application.colliders);
}

}
