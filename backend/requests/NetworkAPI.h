#pragma once

#include <string>

namespace backend {

/// Where the servers are. The first two end in "/".
struct NetworkAPI {
    std::string Environment;    // answers the requests
    std::string GetFileFromS3;  // the app's folder in the file store
    std::string emojis;         // the folder of the pictures for messages, whose names begin with a "/"

    std::string speech;          // the service that reads texts aloud
    std::string speechKey = {};  // opens it; secret

    /// One server for everything, such as "http://127.0.0.1:41234".
    static NetworkAPI On(const std::string& server) {
        return {server + "/", server + "/Quillmont/", server + "/static-portal-public/emojis", server};
    }
};

}  // namespace backend
