#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

namespace Velmora::Storage {

// Contents that an adapter cannot turn into a text, or the other way round.
class AdapterException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
    [[noreturn]] static void ThrowMessage(const std::string& message) { throw AdapterException(message); }
};

// The form in which FileStorage keeps its texts. It is called beside the main thread.
class IAsyncFileAdapter {
public:
    virtual ~IAsyncFileAdapter() = default;

    // What the names of its files end in.
    virtual std::string_view FileExtension() const = 0;
    // Both throw an AdapterException.
    virtual std::string Serialize(std::string_view text) const = 0;
    virtual std::string Deserialize(std::string_view bytes) const = 0;
};

class GZipJsonFileStorageAdapter : public IAsyncFileAdapter {
public:
    std::string_view FileExtension() const override { return ".data"; }
    std::string Serialize(std::string_view text) const override;
    std::string Deserialize(std::string_view bytes) const override;
};

}
