// The envelope around every answer of the account and content API, and the codes that it carries.
#pragma once
#include "engine/storage/JsonRecord.h"

namespace app {

struct InnerError {
    std::optional<std::string> Code;
    // A pointer, since a struct cannot hold itself by value; null ends the chain.
    std::shared_ptr<InnerError> Innererror;
    void Describe(engine::JsonMembers& members);
};

struct Error {
    // Each of the messages becomes a detail with the same code.
    static Error Create(std::optional<std::string> code, std::optional<std::string> message,
                        std::optional<std::string> target = {}, std::optional<std::string> stackTrace = {},
                        const std::optional<std::vector<std::string>>& messages = {});
    // As JSON, nulls included.
    std::string ToString() const;

    std::optional<std::string> Code, Message, Target, StackTrace;
    // Filled from the JSON member Details or from messages, where the two texts a and b give two
    // details with this error's Code.
    std::optional<std::vector<Error>> Details;
    std::optional<InnerError> Innererror;
    void Describe(engine::JsonMembers& members);
};

struct BaseResponse {
    std::optional<std::vector<std::string>> Messages;
    // Written app::Error because the member of that name hides the type in here.
    std::optional<app::Error> Error; // none if the call succeeded
    void Describe(engine::JsonMembers& members);
};

// The whole template is in the header, as each T makes its own Describe. List is not optional, so
// an empty one does not tell whether the answer had it; Error says whether the call succeeded.
template <class T> struct ListViewResponse : BaseResponse {
    std::vector<T> List;
    void Describe(engine::JsonMembers& members) {
        members("List", List);
        BaseResponse::Describe(members);
    }
};

// Stands outside the envelope: it has no Error or Messages to look at.
struct MessageResponse {
    std::optional<std::string> Code, Description;
    void Describe(engine::JsonMembers& members);
};

namespace ErrorConstant::Common {
// These codes are compared with Error::Code as text, so case and spelling have to match the
// server's to the letter.
inline constexpr char BadArgument[] = "BadArgument";
inline constexpr char InternalError[] = "InternalError";
inline constexpr char ValidationConstraint[] = "ValidationConstraint";
inline constexpr char UniqueConstraint[] = "UniqueConstraint";
// The server spells it with a Cyrillic first letter.
inline constexpr char ClientVersionIsNotSupported[] = "\u0421lientVersionIsNotSupported";
inline constexpr char UnknownDevice[] = "UnknownDevice";
inline constexpr char Unauthorized[] = "Unauthorized";
inline constexpr char Forbidden[] = "Forbidden";
}

namespace ErrorConstant::Feedback {
inline constexpr char MailgunError[] = "MailgunError";
}

namespace ErrorConstant::Login {
// Comes in the envelope's Error, and can arrive beside the lower-case error of LoginResponse,
// which has a text of its own, such as invalid_grant.
inline constexpr char NewUser[] = "NewUser";
inline constexpr char ChildUserAuthenticationError[] = "ChildUserAuthenticationError";
inline constexpr char ConflictFirebaseUIDandUDID[] = "ConflictFirebaseUIDandUDID";
inline constexpr char FirebaseException[] = "FirebaseException";
}

namespace ErrorConstant::UserParent {
inline constexpr char EmailIsNotValid[] = "EmailIsNotValid";
inline constexpr char EmailAlreadyExists[] = "EmailAlreadyExists";
inline constexpr char EmailNotFound[] = "EmailNotFound";
inline constexpr char EmailIsDuplicated[] = "EmailIsDuplicated";
}

namespace MessageConstant {
// A whole sentence, full stop included, unlike the codes above.
inline constexpr char ValidationErrorsOccurred[] = "One or more validation errors occurred.";
}

namespace MessageConstant::Login {
inline constexpr char DeviceUsedByTwoUsers[] = "DeviceUsedByTwoUsers";
inline constexpr char DeviceOwnedByAnotherUser[] = "DeviceOwnedByAnotherUser";
}

}
