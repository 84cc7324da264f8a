#pragma once

#include <memory>
#include <set>

#include "Modules/CloudStorage/ICloudStorage.h"
#include "Modules/Http/AuthorizedHttpRequestService.h"

namespace Velmora::CloudStorage {

struct CloudStorageSettings {
    int32_t defaultTimeoutSeconds = 5;
    RECORD(CloudStorageSettings);
};

class CloudStorage : public ICloudStorage {
public:
    CloudStorage(CloudStorageSettings settings, Http::AuthorizedHttpRequestService& http,
                 const Http::AuthorizedRequestBuilder& builder, const User::UserService& user, Logging::ILogger& logger)
        : m_settings(std::move(settings)), m_http(http), m_builder(builder), m_user(user), m_logger(logger) {}

protected:
    Engine::Task<CloudStorageResult<std::string>> Send(Operation operation, std::string endpoint,
                                                       Http::AuthorizedHttpRequestData::Content content,
                                                       CloudRetryConfig retry, Engine::CancellationToken token) override;

private:
    std::optional<CloudProcessResult> FindRefusal(const std::pair<Operation, std::string>& request) const;
    static CloudProcessResult FailureOf(const Http::HttpResult& result);
    Http::HttpRequest Build(const std::string& endpoint, const Http::AuthorizedHttpRequestData::Content& content,
                            CloudRetryConfig retry) const;

    const CloudStorageSettings m_settings;
    Http::AuthorizedHttpRequestService& m_http;
    const Http::AuthorizedRequestBuilder& m_builder;
    const User::UserService& m_user;
    Logging::ILogger& m_logger;
    using Requests = std::set<std::pair<Operation, std::string>>;
    // Shared, because a request removes itself when it ends, which may be after this service has been destroyed.
    const std::shared_ptr<Requests> m_active = std::make_shared<Requests>();
};

}
