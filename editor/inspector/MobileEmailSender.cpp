/*
 * Mails the text files of a data set as attachments over SMTP, with libcurl. SendEmail checks the
 * folder, reads the account, gathers the texts on the spot and starts CoSend as a routine, which
 * awaits Send and shows the outcome in an alert. Send gives the blocking transfer to a thread of
 * its own and looks once a frame whether it is done, so the game goes on meanwhile. An empty
 * answer means sent; other text is the reason of the failure.
 */
#include "editor/inspector/MobileEmailSender.h"

#include <curl/curl.h>
#include <fmt/format.h>
#include <openssl/evp.h>

#include <atomic>
#include <future>

#include "editor/inspector/MobileConfirmPopup.h"
#include "engine/data/JsonFields.h"
#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "engine/data/SafeFile.h"
#include "foundation/MobileStorage.h"
#include "foundation/TaskManager.h"
#include "platform/PlatformContext.h"
#include "platform/net/WebRequest.h"

namespace quillow {
namespace {

constexpr long longestSeconds = 120;

void ShowResult(const std::string& text, const char* button = "OK")
{
    MobileConfirmPopup::ShowAlert("Email Result", text, button);
}

// Headers are plain Latin: other texts go in pieces of Base64, and none may cut a letter in two.
std::string EncodeHeader(const std::string& text)
{
    // 42 bytes become 56 characters of Base64. With the 12 characters of the frame around them
    // that makes 68, within the 75 that an encoded word may have.
    constexpr size_t longestPiece = 42;  // Bytes.
    std::string encoded;
    for (size_t start = 0; start < text.size();) {
        // The cut steps back while it falls on a byte that continues a letter. With one Latin
        // letter before letters of three bytes, 42 lies inside the letter that begins at 40, so
        // the piece ends at 40.
        size_t end = std::min(start + longestPiece, text.size());
        while (end < text.size() && (text[end] & 0xc0) == 0x80) --end;
        // EVP_EncodeBlock also writes a closing zero, so up to 57 bytes are used; the length it
        // returns leaves that zero out.
        std::string piece(64, '\0');
        const auto* bytes = reinterpret_cast<const unsigned char*>(text.data() + start);
        const int length = EVP_EncodeBlock(reinterpret_cast<unsigned char*>(piece.data()), bytes, int(end - start));
        // Later pieces go on folded lines. Mail readers drop the blank between two encoded words,
        // so the text joins up again.
        encoded += (start ? "\r\n " : "") + ("=?UTF-8?B?" + piece.substr(0, size_t(length))) + "?=";
        start = end;
    }
    return encoded;
}

// Runs on a thread of its own until the mail is there or it is called off.
std::string SendNow(const MailAccount& account, const Mail& mail, const std::string& certificates,
                    const std::atomic<bool>& isCalledOff)
{
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> curl(curl_easy_init(), curl_easy_cleanup);
    // The value passes through a C variadic call that converts nothing: the numbers set here must
    // already be long, hence `1L` and `long(...)`.
    const auto set = [&](CURLoption option, auto value) { curl_easy_setopt(curl.get(), option, value); };
    using List = std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)>;
    const List receivers(curl_slist_append(nullptr, account.emailReceiver.c_str()), curl_slist_free_all);
    curl_slist* lines = nullptr;
    // These lines are only what a mail program displays. Where the mail goes is decided by
    // CURLOPT_MAIL_FROM and CURLOPT_MAIL_RCPT.
    for (const std::string& line :
         {"From: " + account.emailAccount, "To: " + account.emailReceiver, "Subject: " + EncodeHeader(mail.subject)})
        lines = curl_slist_append(lines, line.c_str());
    // curl keeps mere pointers to the lists and the parts, so their owners must live until
    // curl_easy_perform is over.
    const List headers(lines, curl_slist_free_all);
    const std::unique_ptr<curl_mime, decltype(&curl_mime_free)> parts(curl_mime_init(curl.get()), curl_mime_free);
    curl_mimepart* const body = curl_mime_addpart(parts.get());
    curl_mime_data(body, mail.body.c_str(), CURL_ZERO_TERMINATED);
    curl_mime_type(body, mail.isHtml ? "text/html; charset=utf-8" : "text/plain; charset=utf-8");
    for (const auto& [name, content] : mail.attachments) {
        curl_mimepart* part = curl_mime_addpart(parts.get());
        curl_mime_data(part, content.data(), content.size());
        curl_mime_filename(part, name.c_str());
        curl_mime_type(part, "text/plain; charset=utf-8");
        // Base64 carries long lines and letters beyond ASCII unchanged through servers that limit
        // both.
        curl_mime_encoder(part, "base64");
    }
    const bool isSecureFromStart = account.smtpPortNumber == 465;
    const std::string address =
        fmt::format("{}://{}:{}", isSecureFromStart ? "smtps" : "smtp", account.smtpClient, account.smtpPortNumber);
    char reason[CURL_ERROR_SIZE] = {};
    set(CURLOPT_URL, address.c_str());
    // "*" matches every host, so a proxy from the environment is passed over.
    if (WebRequest::IsOnThisMachine(address)) set(CURLOPT_NOPROXY, "*");
    set(CURLOPT_PROTOCOLS_STR, "smtp,smtps");
    set(CURLOPT_USE_SSL, long(CURLUSESSL_ALL));  // Or nothing is sent, the password least of all.
    if (!certificates.empty()) set(CURLOPT_CAINFO, certificates.c_str());
    set(CURLOPT_USERNAME, account.emailAccount.c_str());
    set(CURLOPT_PASSWORD, account.emailAppPassword.c_str());
    set(CURLOPT_MAIL_FROM, account.emailAccount.c_str());
    set(CURLOPT_MAIL_RCPT, receivers.get());
    set(CURLOPT_HTTPHEADER, headers.get());
    set(CURLOPT_MIMEPOST, parts.get());
    set(CURLOPT_TIMEOUT, longestSeconds);
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_ERRORBUFFER, reason);
    set(CURLOPT_NOPROGRESS, 0L);
    set(CURLOPT_XFERINFODATA, &isCalledOff);
    set(
        CURLOPT_XFERINFOFUNCTION, +[](void* isOver, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
            // Other than 0 makes curl abort the transfer. It is called only because
            // CURLOPT_NOPROGRESS is 0.
            return int(*static_cast<const std::atomic<bool>*>(isOver));
        });
    const CURLcode result = curl_easy_perform(curl.get());
    if (result == CURLE_OK) return {};
    // The buffer holds the more exact text, but curl may leave it blank. The general text then
    // stands in, since an empty answer would count as sent.
    return *reason ? reason : curl_easy_strerror(result);
}

// Takes both by value: the routine outlives the call in SendEmail, so its frame must own them.
Task<> CoSend(MailAccount account, Mail mail)
{
    LogInfo("Email sent async...");
    const std::string fault = co_await MobileEmailSender::Send(std::move(account), std::move(mail));
    LogInfo(fault.empty() ? "Email sent successfully." : "Error: " + fault);
    if (fault.empty())
        ShowResult("Email sent successfully", "GOOD");
    else
        ShowResult("Error:" + fault);
}

}  // namespace

void MailAccount::Describe(Fields& fields)
{
    fields("emailAccount", emailAccount);
    fields("emailAppPassword", emailAppPassword);
    fields("emailReceiver", emailReceiver);
    fields("smtpClient", smtpClient);
    fields("smtpPortNumber", smtpPortNumber);
}

std::filesystem::path MobileEmailSender::AccountFile()
{
    return Preferences::DefaultFolder() / "mail.json";
}

void MobileEmailSender::SendEmail(const std::string& dataSet)
{
    const std::filesystem::path file = AccountFile(), folder = MobileStorage::GetBasePath(dataSet);
    // Only a path that is no directory ends here. A folder without texts goes on, to a mail
    // without attachments.
    if (!std::filesystem::is_directory(folder)) return ShowResult("Directory is empty");
    MailAccount account;
    Problems problems;
    // Without the file the account keeps its blanks, and the check further down tells which file
    // to write.
    if (const auto text = ReadWholeFile(file))
        ReadJson(
            *text, file.string(), [&](Fields& fields) { account.Describe(fields); }, problems);
    if (!problems.empty()) return ShowResult(problems.front());
    if (account.emailAccount.empty() || account.emailReceiver.empty() || account.smtpClient.empty())
        return ShowResult("No mail account: " + file.string() +
                          " needs emailAccount, emailAppPassword, emailReceiver and smtpClient.");
    const PlatformContext* platform = PlatformContext::Instance();
    const std::string subject =
        fmt::format("[모바일에디터.{}.{}]({})", PlatformContext::AppID(), platform ? platform->revision : "", dataSet);
    // The texts are read before the routine starts, so the mail holds them as they are at this
    // moment.
    TaskManager::StartRoutine(CoSend(account, {subject, "created from mobile level editor", CollectTexts(folder)}));
}

std::vector<Mail::Attachment> MobileEmailSender::CollectTexts(const std::filesystem::path& folder)
{
    std::vector<Mail::Attachment> texts;
    std::error_code error;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, error)) {
        if (!entry.is_regular_file(error) || entry.path().extension() != ".txt") continue;
        LogInfo("path:" + entry.path().string());
        std::string name = entry.path().lexically_relative(folder).generic_string();
        std::ranges::replace(name, '/', '@');
        // A file that cannot be read is left out, and the others still go.
        if (auto content = ReadWholeFile(entry.path())) texts.push_back({std::move(name), std::move(*content)});
    }
    return texts;
}

Task<std::string> MobileEmailSender::Send(MailAccount account, Mail mail, std::string certificates)
{
    // If the routine is dropped midway, the destructor's body sets the flag first; then the
    // future, as the last member, goes first and blocks until the thread is done. The flag must
    // therefore stand before it, or the thread could read a flag that is gone.
    struct CallOff {
        std::atomic<bool> isCalledOff = false;
        std::future<std::string> answer;  // Its end is waited for.
        ~CallOff() { isCalledOff = true; }
    } sending;
    // The thread refers to the parameters in the routine's frame, which outlive `sending` and thus
    // the thread.
    sending.answer =
        std::async(std::launch::async, [&] { return SendNow(account, mail, certificates, sending.isCalledOff); });
    while (sending.answer.wait_for(std::chrono::seconds(0)) != std::future_status::ready) co_await NextFrame(realTime);
    co_return sending.answer.get();
}

}  // namespace quillow
