#pragma once

#include "Engine/Movement/Clips/Animator.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Modules/Windows/Presenter.h"

// Everything that the header file of a window needs. ARCHITECTURE.md describes how to write a window.
namespace Game {

using namespace Services::Windows;

using Engine::Animator;
using Engine::Button;
using Engine::Image;
using Engine::Label;
using Engine::Object;
using Engine::ScrollView;
using Engine::Signal;
using Engine::Slider;
using Engine::Task;
using Engine::TaskSource;
using Engine::Toggle;
using Velmora::Windows::AnimatedWindowView;
using Velmora::Windows::Answer;
using Velmora::Windows::BaseView;
using Velmora::Windows::Blocked;
using Velmora::Windows::Control;
using Velmora::Windows::GameAnimatedWindowView;
using Velmora::Windows::IContract;
using Velmora::Windows::Presenter;
using Velmora::Windows::WindowView;

}
