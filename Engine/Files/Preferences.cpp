#include "Engine/Files/Preferences.h"

#include <algorithm>

#include "Engine/Crypto/Hash.h"
#include "Engine/Files/Files.h"
#include "Engine/Json/JsonReader.h"
#include "Engine/Json/JsonWriter.h"

namespace Engine::Files {

// The names of the objects in the JSON: one for each type in `Value`, in the same order.
static constexpr const char* Kinds[] = {"texts", "integers", "floats"};

// The JSON ends with a digest of everything before it. `Read` also accepts files without a digest, because early
// versions of the game wrote none.
static constexpr std::string_view DigestStart = ",\"digest\":\"";

Preferences::Preferences(std::filesystem::path file, const ErrorReporter& errors)
    : m_file(std::move(file)), m_errors(errors) {
    Load();
}

Preferences::~Preferences() {
    if (m_hasSaveFailed) Save();
}

void Preferences::Load() {
    const std::filesystem::path last = m_file.string() + ".last";
    for (const auto& path : {m_file, last}) {
        try {
            const auto json = ReadOrQuarantine(path);
            if (!json) continue;
            Read(*json);
            m_hasChanged = path == last;
            return;
        } catch (const std::filesystem::filesystem_error&) {
            throw;
        } catch (const std::exception& error) {
            m_values.clear();
            m_errors.Report(std::make_exception_ptr(std::runtime_error(
                "The preferences are damaged and were renamed to *.damaged: " + std::string(error.what()))));
            std::error_code ignored;
            std::filesystem::rename(path, path.string() + ".damaged", ignored);
        }
    }
}

void Preferences::Read(std::string_view json) {
    JsonReader::Validate(json);
    JsonReader reader(json);
    if (reader.Next() != JsonToken::StartObject) reader.Fail("expected an object");
    while (reader.Next() == JsonToken::Name) {
        const std::string kind = reader.Text();
        const JsonToken token = reader.Next();
        if (kind == "digest") {
            if (reader.Text() != Crypto::Md5(json.substr(0, json.rfind(DigestStart)))) reader.Fail("wrong digest");
            continue;
        }
        if (std::ranges::find(Kinds, kind) == std::end(Kinds)) reader.Fail("unknown kind " + kind);
        if (token != JsonToken::StartObject) reader.Fail("expected an object");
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
    std::string json = writer.Take();
    json.pop_back();
    const std::string digest = Crypto::Md5(json);
    return json.append(DigestStart).append(digest).append("\"}");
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
        const std::filesystem::path beside = m_file.string() + ".tmp";
        WriteAndSync(beside, {ToJson()});
        KeepPreviousVersion(m_file);
        Replace(m_file, beside);
        m_hasChanged = false;
    } catch (const std::exception&) {
        m_errors.Report(std::current_exception());
    }
    m_hasSaveFailed = m_hasChanged;
    return !m_hasChanged;
}

}
