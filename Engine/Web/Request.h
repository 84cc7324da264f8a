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
    std::string url;
    std::vector<Header> headers;
    std::string body;
    double timeoutSeconds = 60;

    // If set, the body of a successful answer is written to this file. After a failure the file does not exist, even if
    // there was an old one.
    std::filesystem::path saveTo;

    // The maximum size of the decompressed answer, including its headers.
    uint64_t maximumBytes = 64 << 20;

    // Called at the start of a frame with the size of the decompressed body so far. Only called for a status from 200
    // to 299, and never after the task of `Client::Send` has ended.
    std::function<void(uint64_t receivedBytes)> onReceived;
};

enum class Outcome : uint8_t {
    Success,          // an answer with a status from 200 to 299
    ConnectionError,  // no complete answer: no connection, timeout, or connection lost
    StatusError,
    DataError,  // an unusable answer (damaged, too large, or not written to the disk), or an invalid URL
};

struct Answer {
    Outcome outcome = Outcome::ConnectionError;
    int status = 0;     // 0 if there was no answer
    std::string error;  // set for ConnectionError, DataError, and redirects that were not followed
    std::vector<Header> headers;
    std::string body;            // decompressed; empty if it was written to a file or is incomplete
    uint64_t receivedBytes = 0;  // size of the body before decompression
    double seconds = 0;          // duration of the transfer, without earlier redirects

    // Ignores upper and lower case.
    std::string_view Find(std::string_view header) const;
};

// Escapes `text` so that it can be a part of a URL.
std::string Escape(std::string_view text);

}
