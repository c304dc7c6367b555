#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Routine.h"

namespace quillow {

// Whose mail the tools send. It stands in the file "mail.json" beside the player's own, never in the build.
struct MailAccount {
    void Describe(Fields& fields);

    std::string emailAccount, emailAppPassword;
    std::string emailReceiver;
    std::string smtpClient;    // The name of the server.
    int smtpPortNumber = 587;  // Where the line is secured before the password goes over it; 465: from its start.
};

struct Mail {
    struct Attachment {
        std::string name, content;
    };
    std::string subject, body;
    std::vector<Attachment> attachments;
    bool isHtml = false;  // The body.
};

// Sends levels that were made elsewhere to the designers' desk.
class MobileEmailSender {
public:
    static std::filesystem::path AccountFile();

    // All texts of a data set. How it went is told in an alert.
    static void SendEmail(const std::string& dataSet);

    // Each text below the folder, by its path with "@" between its parts.
    static std::vector<Mail::Attachment> CollectTexts(const std::filesystem::path& folder);

    // Answers with what went wrong. Empty: it is sent. `certificates` is a file of those to trust; empty: the system's.
    static Task<std::string> Send(MailAccount account, Mail mail, std::string certificates = {});
};

}  // namespace quillow
