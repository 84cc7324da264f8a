#pragma once

#include <string>
#include <string_view>

#include "Game/Services/Foundation/Saves/Records/UserData.h"

// The player with whom a test begins, as JSON: the parts of the save, and their members, under names with a capital. What a
// snapshot leaves out is as with a new player.
namespace Game::Testers::EndToEnd::PlayerSnapshot {

std::string Take(const Services::Saves::UserData& save);

// Throws a std::runtime_error if the text is no JSON object.
Services::Saves::UserData Map(std::string_view json, Engine::LocalTime now);

}
