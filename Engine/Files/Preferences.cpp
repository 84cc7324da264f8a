#include "Engine/Files/Preferences.h"

#include "Engine/Files/Files.h"
#include "Engine/Json/JsonReader.h"
#include "Engine/Json/JsonWriter.h"

namespace Engine::Files {

// The kind of a value is told by the object that it stands in.
static constexpr const char* Kinds[] = {"texts", "integers", "floats"};

Preferences::Preferences(std::filesystem::path file, const ErrorReporter& errors)
    : m_file(std::move(file)), m_errors(errors) {
    try {
        Load();
    } catch (const std::exception& error) {
        m_values.clear();
        m_errors.Report(std::make_exception_ptr(std::runtime_error(
            "The preferences start anew, the old ones are kept beside them: " + std::string(error.what()))));
        std::error_code ignored;
        std::filesystem::rename(m_file, m_file.string() + ".damaged", ignored);
    }
}

void Preferences::Load() {
    const auto json = Read(m_file);
    if (!json) return;
    JsonReader reader(*json);
    if (reader.Next() != JsonToken::StartObject) reader.Fail("expected an object");
    while (reader.Next() == JsonToken::Name) {
        const std::string kind = reader.Text();
        if (reader.Next() != JsonToken::StartObject) reader.Fail("expected an object");
        while (reader.Next() == JsonToken::Name) {
            const std::string key = reader.Text();
            reader.Next();
            if (kind == Kinds[0]) {
                m_values[key] = reader.Text();
            } else if (kind == Kinds[1]) {
                m_values[key] = reader.Int<int32_t>();
            } else {
                m_values[key] = reader.Float();
            }
        }
    }
}

std::string Preferences::ToJson() const {
    JsonWriter writer;
    writer.StartObject();
    for (size_t kind = 0; kind < std::size(Kinds); ++kind) {
        writer.Name(Kinds[kind]);
        writer.StartObject();
        for (const auto& [key, value] : m_values) {
            if (value.index() != kind) continue;
            writer.Name(key);
            if (const auto* text = std::get_if<std::string>(&value)) writer.Text(*text);
            if (const auto* number = std::get_if<int32_t>(&value)) writer.Int(*number);
            if (const auto* number = std::get_if<float>(&value)) writer.Float(std::isfinite(*number) ? *number : 0);
        }
        writer.EndObject();
    }
    writer.EndObject();
    return writer.Take();
}

void Preferences::Set(std::string_view key, Value value) {
    const auto found = m_values.find(key);
    if (found != m_values.end() && found->second == value) return;
    m_values.insert_or_assign(std::string(key), std::move(value));
    m_hasChanged = true;
}

void Preferences::Delete(std::string_view key) {
    const auto found = m_values.find(key);
    if (found == m_values.end()) return;
    m_values.erase(found);
    m_hasChanged = true;
}

void Preferences::DeleteAll() {
    m_hasChanged = m_hasChanged || !m_values.empty();
    m_values.clear();
}

bool Preferences::Save() {
    if (!m_hasChanged) return true;
    try {
        Write(m_file, ToJson());
        m_hasChanged = false;
    } catch (const std::exception&) {
        m_errors.Report(std::current_exception());
    }
    return !m_hasChanged;
}

}
