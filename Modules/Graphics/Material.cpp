#include "Modules/Graphics/Material.h"

namespace Velmora::Graphics {

bool Material::HasProperty(int32_t id) const {
    switch (shader) {
        case Shader::Sprite:
            return false;
        case Shader::Gradient:
            return id == GradientTexId;
        case Shader::Lookup:
            return id == LutId || id == LutIndexId;
    }
    return false;
}

}
