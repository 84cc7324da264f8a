#include "Tools/Art/AtlasList.h"

#include <fstream>
#include <set>
#include <sstream>
#include <stdexcept>

namespace Tools::Art {

namespace {

// Lines such as "size 62" change these settings for all pictures further down in the list.
struct Settings {
    float scale = 1;
    float units = 1;
    int size = 128;
    bool shadow = true;
    bool grey = false;

    bool Read(const std::string& name, const std::string& value) {
        std::istringstream text(value);
        if (name == "scale") return bool(text >> scale);
        if (name == "units") return bool(text >> units);
        if (name == "size") return bool(text >> size);
        if (name == "shadow") return bool(text >> std::boolalpha >> shadow);
        if (name == "grey") return bool(text >> std::boolalpha >> grey);
        return false;
    }
};

Picture ReadEmoji(const std::filesystem::path& file, const Settings& settings) {
    const float size = static_cast<float>(settings.size) * settings.scale;
    Picture picture = ReadWebp(file, static_cast<int>(size));
    if (settings.shadow) AddShadow(picture, EmojiShadow(size));
    return picture;
}

}

AtlasList AtlasList::Read(const std::filesystem::path& list, const std::filesystem::path& artFolder,
                          const std::filesystem::path& emojiFolder) {
    std::ifstream stream(list);
    if (!stream) throw std::runtime_error(list.string() + ": could not be read");
    AtlasList result;
    result.dependencies = {list, artFolder / "colours.css"};
    std::set<std::string> names;
    Settings settings;
    std::string line;
    for (int number = 1; std::getline(stream, line); ++number) {
        std::istringstream words(line.substr(0, line.find('#')));
        std::string name, second, source, colours;
        words >> name >> second >> source >> std::ws;
        std::getline(words, colours);
        if (name.empty()) continue;
        try {
            if (second != "=") {
                if (!settings.Read(name, second)) {
                    throw std::runtime_error(
                        "expected NAME = PICTURE, or scale, units, size, shadow or grey with its value");
                }
                continue;
            }
            if (!names.insert(name).second) throw std::runtime_error(name + " is in this list twice");
            const bool isDrawing = source.ends_with(".svg");
            const std::filesystem::path file = isDrawing ? artFolder / source : emojiFolder / (source + ".webp");
            Picture picture = isDrawing ? ReadDrawing(file, settings.scale, colours) : ReadEmoji(file, settings);
            if (settings.grey) TurnGrey(picture.image);
            picture.sprite.name = name;
            picture.sprite.pixelsPerUnit = settings.units * settings.scale;
            Trim(picture);
            result.pictures.push_back(std::move(picture));
            result.dependencies.push_back(file);
        } catch (const std::exception& error) {
            throw std::runtime_error(list.string() + ":" + std::to_string(number) + ": " + error.what());
        }
    }
    return result;
}

}
