#include "backend/requests/NetworkRequest.h"

namespace backend {

std::string NameOf(NetworkRequest request) {
    static constexpr const char* names[] = {
#define REQUEST(name) #name,
        QUILLMONT_REQUESTS(REQUEST)
#undef REQUEST
    };
    return names[int(request)];
}

}  // namespace backend
