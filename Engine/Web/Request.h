#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine::Web {

enum class Method : uint8_t { Post, Get, Put, Delete, Patch };

struct Header {
    std::string name;
    std::string value;
};

struct Request {
    Method method = Method::Get;
    std::string url;  // http or https
    std::vector<Header> headers;
    std::string body;
    double timeoutSeconds = 60;

    // The file that takes the body of a successful answer. Whatever was there is replaced, and an attempt that fails
    // leaves no file.
    std::filesystem::path saveTo;

    // What comes back, headers included, may not be larger than this.
    uint64_t maximumBytes = 64 << 20;

    // Told how many bytes of a successful answer have arrived, at the start of a frame and until the answer is there.
    std::function<void(uint64_t receivedBytes)> onReceived;
};

enum class Outcome : uint8_t {
    Success,          // an answer with a status from 200 to 299
    ConnectionError,  // no answer, or one that broke off: nobody there, too slow, connection lost
    StatusError,      // an answer with another status
    DataError,        // an answer of no use: damaged, too large, or no room for it on the disk
};

struct Answer {
    Outcome outcome = Outcome::ConnectionError;
    int status = 0;     // 0 when there was no answer
    std::string error;  // what went wrong, in words
    std::vector<Header> headers;
    std::string body;            // decompressed; empty when it is in a file or did not arrive whole
    uint64_t receivedBytes = 0;  // of the body, as it was sent
    double seconds = 0;          // from the first step to the last byte

    // The value of a header, or empty. The case of the name does not matter.
    std::string_view Find(std::string_view header) const;
};

// `text` as a part of an address, whatever characters it has.
std::string Escape(std::string_view text);

}
