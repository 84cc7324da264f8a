#include "Game/Services/Foundation/Saves/UserDataSnapshot.h"

#include "Engine/Json/JsonReader.h"
#include "Engine/Json/JsonWriter.h"
#include "Engine/Records/RecordJson.h"

namespace Game::Services::Saves {

// Copies the current value and changes the first letter of all names to lower case, as in the save.
static void Rename(Engine::JsonReader& reader, Engine::JsonWriter& writer) {
    using enum Engine::JsonToken;
    if (reader.Token() == StartObject) {
        writer.StartObject();
        while (reader.Next() == Name) {
            std::string name = reader.Text();
            if (!name.empty() && name[0] >= 'A' && name[0] <= 'Z') name[0] = static_cast<char>(name[0] - 'A' + 'a');
            writer.Name(name);
            reader.Next();
            Rename(reader, writer);
        }
        writer.EndObject();
    } else if (reader.Token() == StartArray) {
        writer.StartArray();
        while (reader.Next() != EndArray) Rename(reader, writer);
        writer.EndArray();
    } else {
        writer.Json(reader.Skip());
    }
}

std::optional<UserData> ReadSnapshot(std::string_view json) {
    try {
        Engine::JsonReader reader(json);
        Engine::JsonWriter writer;
        reader.Next();
        Rename(reader, writer);
        return Engine::FromJson<UserData>(writer.Written());
    } catch (const Engine::JsonError&) {
        return std::nullopt;
    }
}

}
