#include "system/http/http_client.h"

#include "system/http/http_transfer.h"

namespace vebo {

HttpReply HttpClient::send(const HttpRequest &request) {
    if (!connections_)
        connections_ = std::make_shared<HttpConnections>();
    return HttpReply(std::make_unique<HttpTransfer>(connections_, request));
}

HttpReply::HttpReply(std::unique_ptr<HttpTransfer> transfer)
    : transfer_(std::move(transfer)) {}

HttpReply::HttpReply(HttpReply &&) noexcept = default;
HttpReply::~HttpReply() = default;

Task<Result<int>> HttpReply::status() {
    while (!transfer_->status()) {
        if (const auto &outcome = transfer_->outcome())
            co_return std::unexpected(outcome->error());
        co_await transfer_->change();
    }
    co_return *transfer_->status();
}

QByteArray HttpReply::header(const char *name) const {
    return transfer_->header(name);
}

Task<Result<std::optional<QByteArray>>> HttpReply::read() {
    while (true) {
        if (QByteArray bytes = transfer_->takeBytes(); !bytes.isEmpty())
            co_return bytes;
        if (const auto &outcome = transfer_->outcome()) {
            CO_TRY(*outcome);
            co_return std::nullopt;
        }
        co_await transfer_->change();
    }
}

Task<Result<std::optional<QByteArray>>> HttpReply::readLine() {
    while (true) {
        auto line = lines_.takeLine();
        if (!line) {
            const auto bytes = CO_TRY(co_await read());
            if (bytes) {
                lines_.append(*bytes);
                continue;
            }
            line = lines_.takeRest();
            if (line->isEmpty())
                co_return std::nullopt;
        }
        if (line->endsWith('\r'))
            line->chop(1);
        co_return line;
    }
}

Task<Result<QByteArray>> HttpReply::readAll() {
    QByteArray all;
    while (const auto bytes = CO_TRY(co_await read())) {
        all += *bytes;
        if (all.size() > HttpTransfer::largestBody)
            co_return failure(Error::Code::invalid, "the answer is too long");
    }
    co_return all;
}

} // namespace vebo
