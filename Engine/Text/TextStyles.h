#pragma once

#include <filesystem>
#include <map>
#include <string>

#include "Engine/Drawing/Fonts.h"
#include "Engine/Drawing/TextStyle.h"
#include "Engine/Scene/Scene.h"

namespace Engine {

namespace Drawing {
ENUM_NAMES(HorizontalAlign, Left, Center, Right)
ENUM_NAMES(VerticalAlign, Top, Middle, Bottom)
}

// Text styles by name: "Title", "Button", "CardWord".
class TextStyles {
public:
    TextStyles(std::filesystem::path fontFolder, const ISpriteSource& sprites);

    // Throws std::runtime_error with the name of the file if it can't be read or has an invalid value.
    void Read(const std::filesystem::path& file);

    // Reads the file again if it has changed on the disk. Only texts that are created or restyled afterwards use the
    // new styles. Returns true if the file was read.
    bool Refresh();

    std::vector<std::string> Names() const;

    // Returns a magenta style if there is none with this name.
    const Drawing::TextStyle& Find(std::string_view name) const;

    Drawing::Font& Font(const std::string& name);

private:
    std::filesystem::path m_fontFolder;
    std::filesystem::path m_file;
    std::filesystem::file_time_type m_changed;
    Drawing::SpriteFinder m_sprites;
    Drawing::Fonts m_fonts;
    std::map<std::string, Drawing::TextStyle, std::less<>> m_styles;
    Drawing::TextStyle m_unknown;
};

}
