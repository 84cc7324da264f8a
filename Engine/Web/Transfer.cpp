#include "Engine/Web/Transfer.h"

#include <curl/curl.h>
#include <strings.h>

#include <algorithm>
#include <memory>

namespace Engine::Web {

namespace {

static_assert(CURL_ERROR_SIZE == 256);

constexpr int MaximumRedirects = 5;
constexpr const char* Verbs[] = {"POST", "GET", "PUT", "DELETE", "PATCH"};

std::string ServerOf(const char* url) {
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parsed(curl_url(), &curl_url_cleanup);
    if (curl_url_set(parsed.get(), CURLUPART_URL, url, 0) != CURLUE_OK) return {};
    const auto part = [&](CURLUPart which) {
        char* text = nullptr;
        curl_url_get(parsed.get(), which, &text, CURLU_DEFAULT_PORT);
        const std::unique_ptr<char, decltype(&curl_free)> owned(text, &curl_free);
        return std::string(text ? text : "");
    };
    return part(CURLUPART_SCHEME) + "://" + part(CURLUPART_HOST) + ":" + part(CURLUPART_PORT);
}

Outcome OutcomeOf(int result, int status) {
    switch (result) {
        case CURLE_OK:
            return status >= 200 && status < 300 ? Outcome::Success : Outcome::StatusError;
        case CURLE_WRITE_ERROR:
        case CURLE_BAD_CONTENT_ENCODING:
        case CURLE_URL_MALFORMAT:
        case CURLE_UNSUPPORTED_PROTOCOL:
            return Outcome::DataError;
        default:
            return Outcome::ConnectionError;
    }
}

}

Transfer::Transfer(Request request) : m_request(std::move(request)), m_handle(curl_easy_init()) { Prepare(); }

Transfer::~Transfer() {
    curl_easy_cleanup(m_handle);
    curl_slist_free_all(m_headers);
    if (!m_request.saveTo.empty() && m_answer.outcome != Outcome::Success) {
        m_file.close();
        std::error_code ignored;
        std::filesystem::remove(m_request.saveTo, ignored);
    }
}

void Transfer::Prepare() {
    const auto set = [this](CURLoption option, auto value) { curl_easy_setopt(m_handle, option, value); };
    curl_easy_reset(m_handle);
    m_answer = {};
    m_takenBytes = 0;
    m_error[0] = '\0';

    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_ERRORBUFFER, m_error);
    set(CURLOPT_NOSIGNAL, 1L);
    // A slow DNS lookup must not delay the end of the application.
    set(CURLOPT_QUICK_EXIT, 1L);
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_URL, m_request.url.c_str());
    set(CURLOPT_TIMEOUT_MS, static_cast<long>(m_request.timeoutSeconds * 1000));
    // Servers on this machine are never behind a proxy.
    if (ServerOf(m_request.url.c_str()).starts_with("http://127.0.0.1:")) set(CURLOPT_PROXY, "");

    const char* verb = Verbs[static_cast<size_t>(m_request.method)];
    if (m_request.method == Method::Post || !m_request.body.empty()) {
        set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(m_request.body.size()));
        set(CURLOPT_POSTFIELDS, m_request.body.c_str());
    }
    set(CURLOPT_CUSTOMREQUEST, verb);

    curl_slist_free_all(m_headers);
    m_headers = nullptr;
    // A header without a value stops curl from adding its own. The request can still set the header.
    for (const char* unwanted : {"Content-Type:", "Expect:"}) m_headers = curl_slist_append(m_headers, unwanted);
    for (const Header& header : m_request.headers) {
        std::string line = header.name + (header.value.empty() ? ";" : ": " + header.value);
        std::erase_if(line, [](char c) { return c == '\r' || c == '\n'; });
        m_headers = curl_slist_append(m_headers, line.c_str());
        if (strcasecmp(header.name.c_str(), "accept-encoding") == 0) set(CURLOPT_ACCEPT_ENCODING, header.value.c_str());
    }
    set(CURLOPT_HTTPHEADER, m_headers);

    set(CURLOPT_HEADERFUNCTION, &OnHeader);
    set(CURLOPT_HEADERDATA, this);
    set(CURLOPT_WRITEFUNCTION, &OnBody);
    set(CURLOPT_WRITEDATA, this);
}

std::optional<Answer> Transfer::Finish(int curlResult) {
    if (curlResult == CURLE_OK && FollowsRedirect()) return std::nullopt;

    m_answer.status = Status();
    curl_off_t received = 0;
    curl_easy_getinfo(m_handle, CURLINFO_SIZE_DOWNLOAD_T, &received);
    m_answer.receivedBytes = static_cast<uint64_t>(received);
    curl_easy_getinfo(m_handle, CURLINFO_TOTAL_TIME, &m_answer.seconds);
    // Callers recognise a timeout by `seconds`, but curl may stop a few microseconds early.
    if (curlResult == CURLE_OPERATION_TIMEDOUT) m_answer.seconds = std::max(m_answer.seconds, m_request.timeoutSeconds);
    m_answer.outcome = OutcomeOf(curlResult, m_answer.status);
    if (m_answer.outcome == Outcome::Success && !m_request.saveTo.empty()) {
        TakeBody({});  // creates the file even if the body is empty
        m_file.close();
        if (!m_file) {
            m_answer.outcome = Outcome::DataError;
            m_answer.error = "could not write " + m_request.saveTo.string();
        }
    }
    if (m_answer.outcome == Outcome::ConnectionError || m_answer.outcome == Outcome::DataError) {
        m_answer.body.clear();
        if (m_answer.error.empty()) {
            m_answer.error = m_error[0] ? m_error : curl_easy_strerror(static_cast<CURLcode>(curlResult));
        }
    }
    return m_answer;
}

int Transfer::Status() const {
    long status = 0;
    curl_easy_getinfo(m_handle, CURLINFO_RESPONSE_CODE, &status);
    return static_cast<int>(status);
}

bool Transfer::FollowsRedirect() {
    char* target = nullptr;
    curl_easy_getinfo(m_handle, CURLINFO_REDIRECT_URL, &target);
    if (!target) return false;
    if (++m_redirects > MaximumRedirects ||
        strcasecmp(ServerOf(target).c_str(), ServerOf(m_request.url.c_str()).c_str()) != 0) {
        m_answer.error = "redirect not followed: " + std::string(target);
        return false;
    }
    const int status = Status();
    if (status == 303 || (status < 303 && m_request.method == Method::Post)) {
        m_request.method = Method::Get;
        m_request.body.clear();
    }
    m_request.url = target;
    Prepare();
    return true;
}

size_t Transfer::OnHeader(char* data, size_t size, size_t count, void* transfer) {
    return static_cast<Transfer*>(transfer)->TakeHeader({data, size * count}) ? size * count : 0;
}

size_t Transfer::OnBody(char* data, size_t size, size_t count, void* transfer) {
    return static_cast<Transfer*>(transfer)->TakeBody({data, size * count}) ? size * count : 0;
}

bool Transfer::TakeHeader(std::string_view line) {
    if (line.starts_with("HTTP/")) m_answer.headers.clear();
    if (const size_t colon = line.find(':'); colon != std::string_view::npos) {
        std::string_view value = line.substr(colon + 1);
        value.remove_prefix(std::min(value.find_first_not_of(" \t"), value.size()));
        value = value.substr(0, value.find_last_not_of(" \t\r\n") + 1);
        m_answer.headers.push_back({std::string(line.substr(0, colon)), std::string(value)});
    }
    return HasRoomFor(line.size());
}

bool Transfer::TakeBody(std::string_view part) {
    if (!HasRoomFor(part.size())) return false;
    const int status = Status();
    const bool isSuccess = status >= 200 && status < 300;
    // The decompressed size until the transfer has ended. `Finish` replaces it with the size before decompression.
    m_answer.receivedBytes += part.size();
    if (isSuccess && m_request.onReceived) m_request.onReceived(m_answer.receivedBytes);
    if (m_request.saveTo.empty() || !isSuccess) {
        m_answer.body += part;
        return true;
    }
    if (!m_file.is_open()) m_file.open(m_request.saveTo, std::ios::binary | std::ios::trunc);
    m_file << part;
    if (!m_file) m_answer.error = "could not write " + m_request.saveTo.string();
    return static_cast<bool>(m_file);
}

bool Transfer::HasRoomFor(size_t bytes) {
    m_takenBytes += bytes;
    if (m_takenBytes > m_request.maximumBytes) m_answer.error = "the answer is too large";
    return m_takenBytes <= m_request.maximumBytes;
}

}
