#include "backend/requests/Operation.h"

#include "engine/web/Address.h"

namespace backend {

using engine::WebRequest;
using Method = WebRequest::Method;

namespace {

std::string Query(const Operation::Fields& fields) {
    std::string query;
    for (const auto& [name, value] : fields)
        query += (query.empty() ? "?" : "&") + name + "=" + engine::PercentEncode(value);
    return query;
}

}  // namespace

WebRequest Operation::ToWebRequest(const std::string& server, const Call& call) const {
    const std::string address = server + path;
    const Content content = write(call);
    if (const Json* json = std::get_if<Json>(&content))
        return method == Method::Put ? WebRequest::PutJson(address, *json) : WebRequest::PostJson(address, *json);
    const Fields& fields = std::get<Fields>(content);
    if (method == Method::Get) return WebRequest::Get(address + Query(fields));
    return method == Method::Put ? WebRequest::PutForm(address, fields) : WebRequest::PostForm(address, fields);
}

std::function<Operation::Content(const Operation::Call&)> Form(std::vector<std::string> names) {
    return [names = std::move(names)](const Operation::Call& call) {
        Operation::Fields fields;
        for (std::size_t i = 0; i < names.size(); ++i) fields.emplace_back(names[i], call[i]);
        return fields;
    };
}

Operation::Content JsonAsGiven(const Operation::Call& call) { return call[0]; }

ReplyValue True(const Operation::Call&) { return true; }
ReplyValue EmptyText(const Operation::Call&) { return ""; }
ReplyValue ReplyText(const Operation::Call& call) { return call.reply; }
ReplyValue FirstParameter(const Operation::Call& call) { return call[0]; }

}  // namespace backend
