#pragma once

#include <fstream>
#include <optional>
#include <string_view>

#include "Engine/Web/Request.h"

struct curl_slist;

namespace Engine::Web {

class Transfer {
public:
    explicit Transfer(Request request);
    Transfer(const Transfer&) = delete;
    ~Transfer();

    void* CurlHandle() const { return m_handle; }

    double TimeoutSeconds() const { return m_request.timeoutSeconds; }

    // Returns nothing if the transfer must be started again, to follow a redirect.
    std::optional<Answer> Finish(int curlResult);

private:
    void Prepare();
    bool FollowsRedirect();
    int Status() const;

    static size_t OnHeader(char* data, size_t size, size_t count, void* transfer);
    static size_t OnBody(char* data, size_t size, size_t count, void* transfer);
    // These functions return false if the transfer must be aborted.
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
