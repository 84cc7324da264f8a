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
    types.Add<Area>("Area", application.interface);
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
    types.Add<Image>("Image", application.interface);
    types.Add<Label>("Label", application.interface, application.textStyles, application.texts);
    types.Add<ParticleImage>("ParticleImage", application.interface, application.frame);
    types.Add<Button>("Button", application.tweens);
    types.Add<Arrival>("Arrival", application.tweens);
    types.Add<Toggle>("Toggle", application.tweens);
    types.Add<Slider>("Slider");
    types.Add<ScrollView>("ScrollView", application.frame);
    types.Add<RecyclingList>("RecyclingList");
    types.Add<TextField>("TextField", application.window, application.windowEvent);

    types.Add<Animator>("Animator", application.clips);

    types.Add<Camera>("Camera");
    types.Add<SortingGroup>("SortingGroup", application.scene);
    types.Add<SpriteGroup>("SpriteGroup", application.tweens);
    types.Add<SpriteRenderer>("SpriteRenderer", application.scene);
    types.Add<TextRenderer>("TextRenderer", application.scene, application.textStyles, application.texts);
    types.Add<SpriteLocalBoundsBinder>("SpriteLocalBoundsBinder");
    types.Add<ParticleRenderer>("ParticleRenderer", application.scene, application.frame);
    types.Add<BoxCollider>("BoxCollider", application.colliders);
}

}
