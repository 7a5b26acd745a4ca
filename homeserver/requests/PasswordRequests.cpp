#include "homeserver/http/Refusal.h"
#include "homeserver/http/Reply.h"
#include "homeserver/requests/Requests.h"
#include "homeserver/requests/Visit.h"

namespace homeserver {
namespace {

constexpr const char* kPageHead = R"(<!DOCTYPE html>
<html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>New password</title>
<style>body{font:1.2rem sans-serif;max-width:22rem;margin:3rem auto;padding:0 1rem}
input,button{font:inherit;width:100%;box-sizing:border-box;padding:.6rem;margin:.5rem 0}</style>
)";

Reply Page(int status, const std::string& content) {
    return {.status = status, .body = kPageHead + content + "\n", .type = "text/html; charset=utf-8"};
}

Reply Form(int status, const std::string& key, const std::string& notice) {
    return Page(status, "<h1>New password</h1><form method=\"post\"><p>" + notice +
                            "</p><input type=\"hidden\" name=\"key\" value=\"" + key +
                            "\"><input type=\"password\" name=\"password\" autofocus aria-label=\"New password\">"
                            "<button>Save</button></form>");
}

std::int64_t OwnerOfKey(const Visit& visit) {
    return visit.store.keys.Owner(KeyKind::Reset, visit.request.Field("key")).value_or(0);
}

Reply TooOld() { return Page(404, "<p>This link is too old. Please ask for a new one in the app.</p>"); }

}  // namespace

Reply SendPasswordLink(Visit& visit) {
    const auto parent = visit.store.accounts.Find(visit.request.Field("email"));
    if (!parent) throw Refusal{400, "Not exist"};
    visit.store.mailbox.Send(parent->email,
                             visit.address + "/new-password/?key=" + visit.store.keys.Make(KeyKind::Reset, parent->id),
                             "Open this address to choose a new password for Quillmont. It is good for an hour.");
    return Reply::Done();
}

Reply ShowPasswordPage(Visit& visit) {
    if (OwnerOfKey(visit) == 0) return TooOld();
    return Form(200, visit.request.Field("key"), "At least 8 characters, not only digits.");
}

Reply ChangePassword(Visit& visit) {
    const std::int64_t id = OwnerOfKey(visit);
    if (id == 0) return TooOld();
    const std::string password = visit.request.Field("password");
    if (const std::string why = WhyRefused(password); !why.empty()) return Form(400, visit.request.Field("key"), why);

    Parent parent = visit.store.accounts.Find(id).value();
    parent.verified = true;  // the link went to the parent's address
    visit.store.accounts.Update(parent);
    visit.store.accounts.SetPasswordHash(id, visit.passwords.Hash(password));
    visit.store.keys.Withdraw(id);  // whoever knew the old password is out
    visit.store.guesses.Forget(id);
    return Page(200, "<p>Your new password is saved. You can log in with it now.</p>");
}

}  // namespace homeserver
