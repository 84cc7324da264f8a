#include "Tools/Art/AtlasList.h"

#include <algorithm>
#include <fstream>
#include <set>
#include <sstream>
#include <stdexcept>

namespace Tools::Art {

namespace {

// What the lines "setting VALUE" say about the pictures below them.
struct Settings {
    float scale = 1;
    float units = 1;
    int size = 128;
    bool shadow = true;
};

// The emoji are drawn edge to edge; their shadow is that of all things that lie on the table.
Drawing ReadEmoji(const std::filesystem::path& file, const Settings& settings) {
    int size = int(float(settings.size) * settings.scale);
    Drawing drawing;
    drawing.width = drawing.height = float(size);
    drawing.picture = ReadWebp(file);
    if (drawing.picture.width != size) drawing.picture = Resized(drawing.picture, size, size);
    if (settings.shadow) {
        int margin = size / 8;
        drawing.picture = WithShadow(drawing.picture, margin, float(size) * 0.04f, float(size) * 0.035f, 0.2f);
        drawing.outset = {float(margin), float(margin), float(margin), float(margin)};
    }
    return drawing;
}

}

AtlasList ReadAtlasList(const std::filesystem::path& list, const std::filesystem::path& emojiFolder) {
    std::ifstream stream(list);
    if (!stream) throw std::runtime_error(list.string() + ": can't be read");
    std::filesystem::path art = list.parent_path().parent_path();
    AtlasList result;
    result.files = {list, art / "colours.css"};
    std::set<std::string> names;
    Settings settings;
    std::string line;
    for (int number = 1; std::getline(stream, line); ++number) {
        std::istringstream words(line.substr(0, line.find('#')));
        std::string name, second, source, variant;
        if (!(words >> name)) continue;
        try {
            words >> second;
            if (second != "=") {
                std::istringstream value(second);
                bool good = name == "scale" ? bool(value >> settings.scale)
                    : name == "units"       ? bool(value >> settings.units)
                    : name == "size"        ? bool(value >> settings.size)
                    : name == "shadow"      ? bool(value >> std::boolalpha >> settings.shadow)
                                            : false;
                if (!good) throw std::runtime_error("expected NAME = PICTURE or one of scale, units, size, shadow");
                continue;
            }
            words >> source >> variant;
            if (!names.insert(name).second) throw std::runtime_error(name + " stands here twice");
            if (name.size() > 255) throw std::runtime_error("the name is too long");

            bool isDrawing = source.ends_with(".svg");
            std::filesystem::path file = isDrawing ? art / source : emojiFolder / (source + ".webp");
            Drawing drawing = isDrawing ? ReadDrawing(file, settings.scale, variant) : ReadEmoji(file, settings);
            Trim(drawing);
            result.pictures.push_back({name, std::move(drawing), settings.units * settings.scale});
            result.files.push_back(file);
        } catch (const std::exception& error) {
            throw std::runtime_error(list.string() + ":" + std::to_string(number) + ": " + error.what());
        }
    }
    return result;
}

}
