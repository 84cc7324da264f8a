#pragma once

#include "Engine/Drawing/Texture.h"

#include <memory>
#include <vector>

namespace Engine::Drawing {

class GlyphPages {
public:
    static constexpr int size = 1024;

    struct Place {
        const Texture* page;
        int x, y;
    };

    Place Add(const Image& picture);

private:
    std::vector<std::unique_ptr<Texture>> m_pages;
    int m_x = 0;
    int m_rowTop = 0;
    int m_rowBottom = 0;
};

}
