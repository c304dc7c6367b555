/*
 * Sends mails through MobileEmailSender to a MailServer on this machine and checks what the server
 * heard, and also which texts are collected for such a mail. Send starts the coroutine as a
 * routine, steps the phone until it is done and joins the server's thread, after which heard may
 * be read. An empty answer means success; any other text is a failure.
 */
#include <doctest/doctest.h>

#include <thread>

#include "editor/inspector/MobileEmailSender.h"
#include "engine/scene/GameLoop.h"
#include "foundation/TaskManager.h"
#include "tests/AssetFolder.h"
#include "tests/editor/MailServer.h"
#include "tests/platform/PhoneFixture.h"

using namespace quillow;

namespace {

const Mail mail{"[모바일에디터.game.1](TEST)", "created", {{"000_NORMAL@000_NORMAL@0.txt", "{\"width\":9}"}}};

// The account and certificates are taken by value, so they live in the coroutine as long as it
// does. The answer is a reference to a local of Send, which may return only once the routine has
// ended.
Task<> CoSend(MailAccount account, std::string certificates, std::string& answer)
{
    answer = co_await MobileEmailSender::Send(std::move(account), mail, std::move(certificates));
}

std::string Send(MailServer& server, const std::string& certificates)
{
    std::string answer = "none";
    const MailAccount account{"ann@example.org", "secretword", "desk@example.org", "localhost", server.port};
    const Routine routine = TaskManager::StartRoutine(CoSend(account, certificates, answer));
    Phone::StepUntil([&] { return !routine.IsRunning(); });
    server.WaitForEnd();
    return answer;
}

}  // namespace

TEST_CASE("a mail arrives whole, over a line that is secured first")
{
    MailServer server;
    CHECK(Send(server, server.certificate) == "");
    // The subject has letters outside ASCII, so it is expected as an encoded word of UTF-8 in
    // base64.
    for (const char* part : {"RCPT TO:<desk@example.org>", "From: ann@example.org",
                             "Subject: =?UTF-8?B?W+uqqOuwlOydvOyXkOuUlO2EsC5nYW1lLjFdKFRFU1Qp?=",
                             "filename=\"000_NORMAL@000_NORMAL@0.txt\"", "eyJ3aWR0aCI6OX0="}) {
        CAPTURE(part);
        CHECK(server.heard.find(part) != server.heard.npos);
    }
}

TEST_CASE("whoever cannot prove who they are hears no password")
{
    // The first server secures its line, but the sender is not handed its certificate; the second
    // sender has the certificate, but is offered no STARTTLS.
    MailServer stranger, open(MailServer::Security::Missing);
    CHECK(Send(stranger, "") != "");
    CHECK(Send(open, open.certificate) != "");
    for (const MailServer* server : {&stranger, &open}) {
        // Shows that the talk did begin, so the missing AUTH is not just silence. What the server
        // says, AUTH included, is not in heard.
        CHECK(server->heard.starts_with("EHLO"));
        CHECK(server->heard.find("AUTH") == server->heard.npos);
    }
}

TEST_CASE_FIXTURE(AssetFolder, "every text of a set is sent under its path")
{
    Write("000_NORMAL/000_NORMAL/0.txt", "a");
    Write("itemUnlockLevel.txt", "b");
    Write("level.csv", "c");
    std::vector<std::string> names;
    for (const auto& text : MobileEmailSender::CollectTexts(folder)) names.push_back(text.name + "=" + text.content);
    // Sorted because the order in which files are found is no part of the rule. Folders are joined
    // by @, and level.csv is left out.
    std::ranges::sort(names);
    CHECK(names == std::vector<std::string>{"000_NORMAL@000_NORMAL@0.txt=a", "itemUnlockLevel.txt=b"});
}
