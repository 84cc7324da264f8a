/*
 * Copies JSON token by token and changes the case of the first letter of member names at every
 * depth, leaving values as they are. Take serializes the save and then raises the letters. Map
 * lowers them first, because the record reader gets the names in the form in which Engine::ToJson
 * writes them, and then lays the result over a new player's save.
 */
#include "Game/Testers/EndToEnd/PlayerSnapshot.h"

#include "Engine/Json/JsonReader.h"
#include "Engine/Json/JsonWriter.h"
#include "Engine/Records/RecordJson.h"

namespace Game::Testers::EndToEnd::PlayerSnapshot {

using Engine::JsonReader;
using Engine::JsonToken;
using Engine::JsonWriter;
using Services::Saves::UserData;

static void Copy(JsonReader& reader, JsonWriter& writer, int (*changeFirstLetter)(int)) {
    if (reader.Token() == JsonToken::StartObject) {
        writer.StartObject();
        while (reader.Next() == JsonToken::Name) {
            std::string name = reader.Text();
            // toupper and tolower accept only values of unsigned char or EOF, hence the cast.
            // "coins" becomes "Coins" in Take and "coins" again in Map.
            if (!name.empty()) name[0] = static_cast<char>(changeFirstLetter(static_cast<unsigned char>(name[0])));
            writer.Name(name);
            reader.Next();
            Copy(reader, writer, changeFirstLetter);
        }
        writer.EndObject();
    } else if (reader.Token() == JsonToken::StartArray) {
        writer.StartArray();
        while (reader.Next() != JsonToken::EndArray) Copy(reader, writer, changeFirstLetter);
        writer.EndArray();
    } else {
        writer.Json(reader.Skip());
    }
}

static std::string Copy(std::string_view json, int (*changeFirstLetter)(int)) {
    JsonReader reader(json);
    JsonWriter writer;
    reader.Next();
    Copy(reader, writer, changeFirstLetter);
    return writer.Take();
}

std::string Take(const UserData& save) { return Copy(Engine::ToJson(save), std::toupper); }

UserData Map(std::string_view json, Engine::LocalTime now) {
    UserData save = Services::Saves::NewUserData(now);
    if (const auto fault = Engine::OverwriteFromJson(save, Copy(json, std::tolower))) throw std::runtime_error(*fault);
    return save;
}

}
