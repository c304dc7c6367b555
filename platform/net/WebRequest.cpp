#include "platform/net/WebRequest.h"

#include <curl/curl.h>

#include "engine/scene/GameLoop.h"
#include "foundation/TextExtension.h"
#include "platform/servers/MakerServers.h"

namespace quillow {
namespace {

// Never released: transfers may end with the program.
CURLM* AllTransfers()
{
    static CURLM* const all = [] {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        return curl_multi_init();
    }();
    return all;
}

}  // namespace

struct WebRequest::Transfer {
    CURL* handle = nullptr;  // None for the servers inside the game.
    curl_slist* headers = nullptr;
    std::string body;
    size_t largestAnswer = 0, received = 0;
    bool isDone = false;
    WebReply reply;

    ~Transfer()
    {
        Close();
        curl_slist_free_all(headers);
    }

    void Start(const WebCall& call)
    {
        handle = curl_easy_init();
        body = call.body;
        largestAnswer = call.largestAnswer;
        for (const std::string& header : call.headers) headers = curl_slist_append(headers, header.c_str());
        const char* protocols = call.address.starts_with("https:") ? "https" : "http,https";
        Set(CURLOPT_URL, call.address.c_str());
        Set(CURLOPT_CUSTOMREQUEST, call.method.c_str());
        Set(CURLOPT_NOBODY, call.method == "HEAD" ? 1L : 0L);
        if (!body.empty()) {
            Set(CURLOPT_POSTFIELDS, body.data());
            Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(body.size()));
        }
        Set(CURLOPT_HTTPHEADER, headers);
        Set(CURLOPT_PROTOCOLS_STR, protocols);
        Set(CURLOPT_REDIR_PROTOCOLS_STR, protocols);  // Never from a safe address to an open one.
        Set(CURLOPT_FOLLOWLOCATION, 1L);
        Set(CURLOPT_MAXREDIRS, 5L);
        Set(CURLOPT_TIMEOUT_MS, long(call.longest * 1000));
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_CAPATH, static_cast<const char*>(nullptr));  // The one file of certificates is read only once.
        Set(CURLOPT_QUICK_EXIT, 1L);  // Calling it off doesn't wait for the look-up of a name.
        Set(CURLOPT_PRIVATE, this);
        Set(
            CURLOPT_WRITEFUNCTION, +[](char* data, size_t, size_t size, void* self) {
                auto& transfer = *static_cast<Transfer*>(self);
                if (!transfer.Count(size)) return size_t(0);
                transfer.reply.body.append(data, size);
                return size;
            });
        Set(CURLOPT_WRITEDATA, this);
        Set(
            CURLOPT_HEADERFUNCTION, +[](char* data, size_t, size_t size, void* self) {
                return static_cast<Transfer*>(self)->ReadHeader({data, size}) ? size : size_t(0);
            });
        Set(CURLOPT_HEADERDATA, this);
        curl_multi_add_handle(AllTransfers(), handle);
    }

    template <class T>
    void Set(CURLoption option, T value)
    {
        curl_easy_setopt(handle, option, value);
    }

    bool Count(size_t size)
    {
        received += size;
        return received <= largestAnswer;
    }

    bool ReadHeader(std::string line)
    {
        if (line.starts_with("HTTP/")) {  // After a redirection another answer follows.
            reply.headers.clear();
            reply.body.clear();
        }
        line.erase(line.find_last_not_of(" \r\n") + 1);
        const size_t colon = line.find(':');
        if (colon != line.npos) {
            const size_t value = line.find_first_not_of(' ', colon + 1);
            reply.headers[ToLower(line.substr(0, colon))] = value == line.npos ? "" : line.substr(value);
        }
        return Count(line.size());
    }

    void End(CURLcode result)
    {
        long status = 0;
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
        reply.status = int(status);
        reply.isNetworkError = result != CURLE_OK;
        reply.isHttpError = !reply.isNetworkError && status >= 400;
        if (received > largestAnswer)
            reply.errorText = "the answer is too long";
        else if (reply.isNetworkError)
            reply.errorText = curl_easy_strerror(result);
        else if (reply.isHttpError)
            reply.errorText = "HTTP status " + std::to_string(status);
        Close();
        isDone = true;
    }

    void Close()
    {
        if (!handle) return;
        curl_multi_remove_handle(AllTransfers(), handle);
        curl_easy_cleanup(handle);
        handle = nullptr;
    }

    // Moves on all transfers, whoever asks first in a frame.
    static void MoveOn()
    {
        static int lastFrame = -1;
        if (std::exchange(lastFrame, GameLoop::FrameCount()) == GameLoop::FrameCount()) return;
        int count = 0;
        curl_multi_perform(AllTransfers(), &count);
        while (const CURLMsg* message = curl_multi_info_read(AllTransfers(), &count)) {
            const CURLcode result = message->data.result;
            Transfer* transfer = nullptr;
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
            if (message->msg == CURLMSG_DONE) transfer->End(result);
        }
    }
};

WebRequest::WebRequest(const WebCall& call) : transfer(std::make_unique<Transfer>())
{
    if (call.address.starts_with(MakerServers::insideGame)) {
        transfer->reply = MakerServers::InsideGame().Answer(call);
        transfer->isDone = true;
    } else {
        transfer->Start(call);
    }
}

WebRequest::~WebRequest() = default;

bool WebRequest::IsDone()
{
    if (!transfer->isDone) Transfer::MoveOn();
    return transfer->isDone;
}

const WebReply& WebRequest::Reply() const
{
    return transfer->reply;
}

size_t WebRequest::ReceivedBytes() const
{
    return transfer->received;
}

float WebRequest::Progress() const
{
    if (transfer->isDone) return 1;
    curl_off_t length = 0;
    curl_easy_getinfo(transfer->handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
    return length > 0 ? float(double(transfer->reply.body.size()) / double(length)) : 0;
}

}  // namespace quillow
