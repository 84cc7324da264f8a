#pragma once

#include <fstream>
#include <optional>
#include <string_view>

#include "Engine/Web/Request.h"

struct curl_slist;

namespace Engine::Web {

// One request on its way, and what has come back so far.
class Transfer {
public:
    explicit Transfer(Request request);
    Transfer(const Transfer&) = delete;
    ~Transfer();

    // The library's handle for this transfer.
    void* Handle() const { return m_handle; }

    double TimeoutSeconds() const { return m_request.timeoutSeconds; }

    // To be called when the library is done, with its result code: gives the answer, or none if the server has moved
    // what was asked for and the transfer has to be started once more.
    std::optional<Answer> Finish(int result);

private:
    void Prepare();
    bool FollowsRedirect();
    int Status() const;

    static size_t OnHeader(char* data, size_t size, size_t count, void* transfer);
    static size_t OnBody(char* data, size_t size, size_t count, void* transfer);
    // False when the transfer has to end because of it.
    bool TakeHeader(std::string_view line);
    bool TakeBody(std::string_view part);
    bool HasRoomFor(size_t bytes);

    Request m_request;
    Answer m_answer;
    std::ofstream m_file;
    uint64_t m_takenBytes = 0;
    int m_redirects = 0;

    void* m_handle;
    curl_slist* m_headers = nullptr;
    char m_error[256];
};

}
