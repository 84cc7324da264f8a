#pragma once

#include <string>
#include <string_view>

#include "Game/Services/Foundation/Saves/Records/UserData.h"

// Each test stores the save with which it begins. These functions convert a save to JSON and back. Names in the JSON
// begin with a capital. Members that are missing in the JSON get the values of a new player.
namespace Game::Testers::EndToEnd::PlayerSnapshot {

std::string Take(const Services::Saves::UserData& save);

// Throws std::runtime_error if the text is not a JSON object.
Services::Saves::UserData Map(std::string_view json, Engine::LocalTime now);

}
