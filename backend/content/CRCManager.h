#pragma once

#include <memory>
#include <string>

#include "engine/core/Component.h"

namespace backend {

struct tree_data;

/// Has the curriculum: the server's when a parent is signed in, otherwise the one that came with the app.
class CRCManager final : public engine::Component {
public:
    static constexpr char kTypeName[] = "backend::CRCManager";

    /// None until the first is there. A later one takes its place.
    std::shared_ptr<const tree_data> CRC;
    bool IsReady() const { return bool(CRC); }

    /// A server that refuses is asked again once the person has closed a prompt.
    void FetchCRC();

private:
    void GetCrcRequest();
    void GetDefaultCRC();
};

}  // namespace backend
