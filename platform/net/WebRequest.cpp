/*
 * Runs web transfers with libcurl's multi interface on one background thread. A WebRequest shares
 * a Transfer with the Line, which takes it over through a locked list, then starts, drives and
 * ends it on that thread. The reply is written there and isDone is set last, so the reply may be
 * read only once IsDone() is true; received and progress are atomics and can be polled meanwhile.
 * Addresses of the servers inside the game skip the thread: their reply is complete when the
 * constructor returns.
 */
#include "platform/net/WebRequest.h"

#include <curl/curl.h>

#include <algorithm>
#include <atomic>
#include <mutex>
#include <thread>
#include <utility>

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

// Belongs to the thread of all transfers until it is done.
struct WebRequest::Transfer {
    explicit Transfer(const WebCall& call) : call(call) {}
    ~Transfer()
    {
        // The handle goes first: while it exists, curl still refers to the header list, the body
        // and this object.
        Close();
        curl_slist_free_all(headers);
    }

    void Start()
    {
        handle = curl_easy_init();
        for (const std::string& header : call.headers) headers = curl_slist_append(headers, header.c_str());
        const char* protocols = call.address.starts_with("https:") ? "https" : "http,https";
        Set(CURLOPT_URL, call.address.c_str());
        // A form that is redirected is answered at the new address; it isn't posted there again.
        if (call.method != "POST" || call.body.empty()) Set(CURLOPT_CUSTOMREQUEST, call.method.c_str());
        // HEAD needs this besides its name: otherwise curl would wait for a body that the server
        // doesn't send.
        Set(CURLOPT_NOBODY, call.method == "HEAD" ? 1L : 0L);
        if (!call.body.empty()) {
            // curl keeps only this pointer, so the body must stay unchanged until Close(); `call`
            // is const and lives as long as the Transfer.
            Set(CURLOPT_POSTFIELDS, call.body.data());
            Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(call.body.size()));
        }
        Set(CURLOPT_HTTPHEADER, headers);
        Set(CURLOPT_PROTOCOLS_STR, protocols);
        Set(CURLOPT_REDIR_PROTOCOLS_STR, protocols);  // Never from a safe address to an open one.
        if (IsOnThisMachine(call.address)) Set(CURLOPT_NOPROXY, "*");
        Set(CURLOPT_FOLLOWLOCATION, 1L);
        Set(CURLOPT_MAXREDIRS, 5L);
        Set(CURLOPT_TIMEOUT_MS, long(call.longest * 1000));
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_CAPATH, static_cast<const char*>(nullptr));  // The one file of certificates is read only once.
        Set(CURLOPT_QUICK_EXIT, 1L);  // Calling it off doesn't wait for the look-up of a name.
        // Run() gets the Transfer back from a finished handle by this pointer; `running` keeps the
        // object alive until then.
        Set(CURLOPT_PRIVATE, this);
        Set(
            CURLOPT_WRITEFUNCTION, +[](char* data, size_t, size_t size, void* self) {
                auto& transfer = *static_cast<Transfer*>(self);
                // Taking fewer bytes than were offered makes curl end the transfer with an error.
                // ReadHeader() stops an answer with too many headers in the same way.
                if (!transfer.Count(size)) return size_t(0);
                transfer.reply.body.append(data, size);
                transfer.MeasureProgress();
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
        // Headers and the bodies of redirections count too, and nothing resets the sum, so a chain
        // of answers shares one limit: by default 4 << 20, which is 4194304 bytes.
        received += size;
        return received <= call.largestAnswer;
    }

    void MeasureProgress()
    {
        curl_off_t length = 0;
        curl_easy_getinfo(handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
        // 50 of 200 bytes give 0.25. curl reports -1 for an unknown length, which leaves 0.
        progress = length > 0 ? float(double(reply.body.size()) / double(length)) : 0;
    }

    bool ReadHeader(std::string line)
    {
        if (line.starts_with("HTTP/")) {  // After a redirection another answer follows.
            reply.headers.clear();
            reply.body.clear();
        }
        // The blank line that ends the headers becomes empty: npos + 1 is 0, so everything is
        // erased.
        line.erase(line.find_last_not_of(" \r\n") + 1);
        const size_t colon = line.find(':');
        if (colon != line.npos) {
            const size_t value = line.find_first_not_of(' ', colon + 1);
            // "Content-Type: text/html" is stored as "text/html" under "content-type". A repeated
            // name keeps its last value.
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
        // The limit is checked first, because curl itself would report such a transfer as a mere
        // write error.
        if (received > call.largestAnswer)
            reply.errorText = "the answer is too long";
        else if (reply.isNetworkError)
            reply.errorText = curl_easy_strerror(result);
        else if (reply.isHttpError)
            reply.errorText = "HTTP status " + std::to_string(status);
        Close();
        // This must stay last: the atomic store makes everything written above visible to the
        // thread that sees it.
        isDone = true;
    }

    void Close()
    {
        if (!handle) return;
        curl_multi_remove_handle(AllTransfers(), handle);
        curl_easy_cleanup(handle);
        handle = nullptr;
    }

    const WebCall call;
    WebReply reply;
    std::atomic<bool> isDone = false, isCalledOff = false;
    std::atomic<size_t> received = 0;
    std::atomic<float> progress = 0;

private:
    CURL* handle = nullptr;
    curl_slist* headers = nullptr;
};

// All transfers run in one thread of their own: reading certificates and proving names takes longer than a frame.
class WebRequest::Line {
public:
    static Line& Shared()
    {
        static Line line;
        return line;
    }

    void Add(std::shared_ptr<Transfer> transfer)
    {
        {
            const std::lock_guard lock(mutex);
            // Only the list is shared with the thread; curl's handle is made later, in
            // TakeOrders().
            added.push_back(std::move(transfer));
        }
        WakeUp();
    }
    static void WakeUp() { curl_multi_wakeup(AllTransfers()); }

private:
    Line()
    {
        AllTransfers();  // Made before the thread, it also outlives it.
        thread = std::thread([this] { Run(); });
    }
    ~Line()
    {
        isOver = true;
        WakeUp();
        thread.join();
    }

    void Run()
    {
        constexpr int longestSleep = 1000;  // Milliseconds.
        while (!isOver) {
            TakeOrders();
            int count = 0;
            curl_multi_perform(AllTransfers(), &count);
            while (const CURLMsg* message = curl_multi_info_read(AllTransfers(), &count)) {
                // Copied now, because End() removes the handle and the message is no longer valid
                // after that.
                const CURLcode result = message->data.result;
                Transfer* transfer = nullptr;
                curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
                if (message->msg == CURLMSG_DONE) transfer->End(result);
            }
            // WakeUp() ends this sleep, even if it was called just before it began, so a transfer
            // added after TakeOrders() doesn't wait out the second.
            curl_multi_poll(AllTransfers(), nullptr, 0, longestSleep, nullptr);
        }
    }

    void TakeOrders()
    {
        std::erase_if(running, [](const auto& transfer) {
            if (transfer->isCalledOff) transfer->Close();
            return transfer->isCalledOff || transfer->isDone;
        });
        const std::lock_guard lock(mutex);
        for (auto& transfer : std::exchange(added, {})) {
            // Called off before its start, it has no handle yet, so dropping it is enough.
            if (transfer->isCalledOff) continue;
            transfer->Start();
            running.push_back(std::move(transfer));
        }
    }

    std::mutex mutex;
    std::vector<std::shared_ptr<Transfer>> added;  // By other threads.
    std::vector<std::shared_ptr<Transfer>> running;
    std::atomic<bool> isOver = false;
    std::thread thread;
};

WebRequest::WebRequest(const WebCall& call) : transfer(std::make_shared<Transfer>(call))
{
    if (call.address.starts_with(MakerServers::insideGame)) {
        transfer->reply = MakerServers::InsideGame().Answer(call);
        transfer->isDone = true;
    } else {
        try {
            // If the thread can't be made, the static Line stays unmade and the next request tries
            // again.
            Line::Shared().Add(transfer);
        } catch (const std::system_error&) {  // There is no thread for it.
            transfer->End(CURLE_FAILED_INIT);
        }
    }
}

WebRequest::~WebRequest()
{
    if (transfer->isDone) return;
    // The Line's shared pointer keeps the Transfer alive beyond this object. The thread drops it
    // on its next round, which the wake-up brings on at once.
    transfer->isCalledOff = true;
    Line::WakeUp();
}

bool WebRequest::IsDone() const
{
    return transfer->isDone;
}

const WebReply& WebRequest::Reply() const
{
    return transfer->reply;
}

size_t WebRequest::ReceivedBytes() const
{
    // Headers are included, so this moves before the body begins. It stays 0 for the servers
    // inside the game.
    return transfer->received;
}

float WebRequest::Progress() const
{
    return transfer->isDone ? 1 : transfer->progress.load();
}

bool WebRequest::IsOnThisMachine(std::string_view address)
{
    return address.find("://127.0.0.1") != address.npos || address.find("://localhost") != address.npos;
}

}  // namespace quillow
