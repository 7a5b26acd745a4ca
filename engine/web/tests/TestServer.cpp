#include "engine/web/tests/TestServer.h"

#include <httplib.h>
#include <openssl/evp.h>
#include <openssl/x509.h>
#include <strings.h>

#include <thread>

namespace engine {
namespace {

/// A certificate that nobody vouches for.
std::unique_ptr<httplib::Server> MakeSelfSignedServer() {
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
    const std::unique_ptr<X509, decltype(&X509_free)> certificate(X509_new(), X509_free);
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
    X509_NAME* name = X509_get_subject_name(certificate.get());
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("127.0.0.1"), -1, -1,
                               0);
    X509_set_issuer_name(certificate.get(), name);
    X509_set_pubkey(certificate.get(), key.get());
    X509_sign(certificate.get(), key.get(), EVP_sha256());
    return std::make_unique<httplib::SSLServer>(certificate.get(), key.get());
}

TestServer::Request Received(const httplib::Request& request) {
    return {request.method,
            request.target,
            request.body,
            {request.headers.begin(), request.headers.end()},
            request.remote_port};
}

void Send(const TestServer::Reply& reply, httplib::Response& response) {
    response.status = reply.status;
    response.headers = {reply.headers.begin(), reply.headers.end()};
    if (!reply.stream) return response.set_content(reply.body, "text/plain");
    const auto provide = [stream = reply.stream](std::size_t, std::size_t, httplib::DataSink& sink) {
        return stream(
            [&](const std::string& piece) { return sink.is_writable() && sink.write(piece.data(), piece.size()); });
    };
    response.set_content_provider(reply.promised, "text/plain", provide);
}

}  // namespace

struct TestServer::Running {
    std::unique_ptr<httplib::Server> server;
    std::string address;
    std::thread thread;
};

std::string TestServer::Request::Header(const std::string& name) const {
    std::string joined;
    for (const auto& [header, value] : headers)
        if (strcasecmp(header.c_str(), name.c_str()) == 0) joined += (joined.empty() ? "" : "|") + value;
    return joined;
}

TestServer::TestServer(Handler handler, Security security) : running_(std::make_unique<Running>()) {
    const bool secure = security == Security::SelfSigned;
    running_->server = secure ? MakeSelfSignedServer() : std::make_unique<httplib::Server>();
    const auto answer = [handler](const httplib::Request& request, httplib::Response& response) {
        Send(handler(Received(request)), response);
    };
    running_->server->Get(".*", answer).Post(".*", answer).Put(".*", answer);
    running_->server->set_tcp_nodelay(true);
    const int port = running_->server->bind_to_any_port("127.0.0.1");
    running_->address = (secure ? "https" : "http") + ("://127.0.0.1:" + std::to_string(port));
    running_->thread = std::thread([server = running_->server.get()] { server->listen_after_bind(); });
    while (!running_->server->is_running()) std::this_thread::yield();
}

TestServer::~TestServer() {
    running_->server->stop();
    running_->thread.join();
}

std::string TestServer::operator/(const std::string& path) const { return running_->address + "/" + path; }

}  // namespace engine
