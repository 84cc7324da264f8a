#pragma once

#include <string>

#include "Engine/Records/Record.h"

namespace Game::Testers::JsonBenchmark {

// One of those that are compared.
struct Serializer {
    const char* label;
    std::string (*serialize)(const Engine::RecordType& type, const void* record);
    // Into a newly made record. Throws if the text is wrong.
    void (*deserialize)(const Engine::RecordType& type, void* record, const std::string& text);
};

// That of the saves, the forgiving one of configuration, and a library that others use.
extern const Serializer Serializers[3];

}
