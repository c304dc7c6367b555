// Takes mails on this machine as a provider does: the line is secured first, with a certificate made for the test.
#pragma once
#include <arpa/inet.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <sys/socket.h>
#include <unistd.h>

#include <string>
#include <thread>

#include "scripting/TemporaryFolder.h"

namespace quillow {

// Serves one client on a thread of its own: accept, greet, answer line by line, close. The socket
// already listens when the constructor returns, so a client can connect to port at once. The
// thread writes heard without a lock, which is why a test reads it after WaitForEnd has joined. A
// client has to connect and hang up, or the join in the destructor keeps waiting.
class MailServer {
public:
    // With Missing, the reply to EHLO leaves out STARTTLS and names AUTH on the open line.
    enum class Security { Offered, Missing };

    explicit MailServer(Security security = Security::Offered) : security(security)
    {
        MakeCertificate();
        listener = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        // The port in the address is still 0, which lets the system choose a free one; getsockname
        // then tells which.
        bind(listener, reinterpret_cast<sockaddr*>(&address), size);
        listen(listener, 1);
        getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        // Started last, since Serve needs both the listener and the context.
        thread = std::thread([this] { Serve(); });
    }
    ~MailServer()
    {
        WaitForEnd();
        SSL_free(ssl);
        SSL_CTX_free(context);
        close(listener);
    }
    void WaitForEnd()
    {
        if (thread.joinable()) thread.join();
    }

    int port = 0;
    const TemporaryFolder folder;
    // Built from folder, which therefore has to be declared before it.
    const std::string certificate = folder / "mail.pem";
    std::string heard;  // All that the client said. To be read after the end.

private:
    void MakeCertificate()
    {
        EVP_PKEY* key = EVP_EC_gen("P-256");
        X509* own = X509_new();
        // Versions count from 0, so 2 means version 3, the one that may carry extensions such as
        // the host name below.
        X509_set_version(own, 2);
        ASN1_INTEGER_set(X509_get_serialNumber(own), 1);
        X509_gmtime_adj(X509_getm_notBefore(own), -86400);
        X509_gmtime_adj(X509_getm_notAfter(own), 86400);
        X509_set_pubkey(own, key);
        X509_NAME* name = X509_get_subject_name(own);
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("localhost"), -1,
                                   -1, 0);
        // Issuer and subject are the same and the key signs its own certificate, so a client can
        // accept it when given this very file as authority. The signature covers the contents, so
        // X509_sign comes after the last change.
        X509_set_issuer_name(own, name);
        X509_EXTENSION* host = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "DNS:localhost");
        X509_add_ext(own, host, -1);
        X509_EXTENSION_free(host);
        X509_sign(own, key, EVP_sha256());
        FILE* file = fopen(certificate.c_str(), "w");
        PEM_write_X509(file, own);
        fclose(file);
        context = SSL_CTX_new(TLS_server_method());
        SSL_CTX_use_certificate(context, own);
        SSL_CTX_use_PrivateKey(context, key);
        // The context holds references of its own; these calls drop just the ones taken here.
        X509_free(own);
        EVP_PKEY_free(key);
    }

    // MSG_NOSIGNAL makes a send to a client that has gone fail quietly instead of ending the test
    // with SIGPIPE.
    void Say(const std::string& line) const
    {
        const std::string text = line + "\r\n";
        if (ssl)
            SSL_write(ssl, text.data(), int(text.size()));
        else
            send(client, text.data(), text.size(), MSG_NOSIGNAL);
    }
    // Reads single bytes so that nothing behind the line end is taken: after STARTTLS the next
    // bytes belong to the handshake. An empty result means that the connection ended, as a blank
    // line still comes back with its two end characters.
    std::string Hear()
    {
        std::string line;
        for (char letter; !line.ends_with("\r\n"); line += letter)
            if ((ssl ? SSL_read(ssl, &letter, 1) : int(recv(client, &letter, 1, 0))) <= 0) return {};
        heard += line;
        return line;
    }

    void Serve()
    {
        client = accept(listener, nullptr, nullptr);
        Say("220 ready");
        for (std::string line = Hear(); !line.empty(); line = Hear()) {
            if (line.starts_with("EHLO")) {
                // A client greets again after the handshake; ssl is set by then, so it is offered
                // AUTH instead of STARTTLS.
                const bool offersSecurity = security == Security::Offered && !ssl;
                Say(offersSecurity ? "250-localhost\r\n250 STARTTLS" : "250-localhost\r\n250 AUTH PLAIN");
            } else if (line.starts_with("STARTTLS")) {
                Say("220 go");
                ssl = SSL_new(context);
                SSL_set_fd(ssl, client);
                if (SSL_accept(ssl) <= 0) break;
            } else if (line.starts_with("AUTH")) {
                Say("334 ");
                Hear();
                Say("235 welcome");
            } else if (line.starts_with("DATA")) {
                Say("354 go on");
                while (Hear() != ".\r\n") {}
                Say("250 taken");
            } else {
                Say("250 fine");
            }
        }
        close(client);
    }

    Security security;
    SSL_CTX* context = nullptr;
    SSL* ssl = nullptr;
    int listener = -1, client = -1;
    std::thread thread;
};

}  // namespace quillow
