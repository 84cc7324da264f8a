#pragma once

#include <stdexcept>

#include "Engine/Frame/Frame.h"
#include "Engine/Objects/World.h"

namespace Velmora::Graphics {

inline void Warn(const Engine::Component& component, const std::string& text) {
    component.World().Frame().Errors().Report(std::make_exception_ptr(std::runtime_error(text)));
}

}
