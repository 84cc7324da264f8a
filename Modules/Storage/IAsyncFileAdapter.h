#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

namespace Velmora::Storage {

class AdapterException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
    [[noreturn]] static void ThrowMessage(const std::string& message) { throw AdapterException(message); }
};

// The file format of FileStorage. `Serialize` and `Deserialize` are not called on the main thread.
class IAsyncFileAdapter {
public:
    virtual ~IAsyncFileAdapter() = default;

    // The extension of the files, with the dot.
    virtual std::string_view FileExtension() const = 0;
    // Serialize and Deserialize throw an AdapterException if the data cannot be converted.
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
