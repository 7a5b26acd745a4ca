#include "foundation/errors/ErrorType.h"

namespace foundation {

const char* NameOf(ErrorType type) {
    switch (type) {
        case ErrorType::ConnectionLost:
            return "ConnectionLost";
        case ErrorType::ProtocolError:
            return "ProtocolError";
        case ErrorType::UpdateRequired:
            return "UpdateRequired";
        case ErrorType::NotVerified:
            return "NotVerified";
        case ErrorType::UserInvalid:
            return "UserInvalid";
        case ErrorType::DiskFull:
            return "DiskFull";
    }
    return "";
}

}  // namespace foundation
