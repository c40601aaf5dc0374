/*
 * Parses the address, puts in the new host in lower case and reads the result back before
 * returning it.
 */
#include "common/text/ReplaceHost.h"
#include "engine/base/Strings.h"
#include "engine/network/Url.h"

using namespace engine;

namespace common {

Result<std::string> ReplaceHost(std::string_view address, std::string_view newHostName) {
    Result<Url> url = Url::Parse(address);
    if (!url) return Failure{url.Why()};
    url->host = ToLower(newHostName);
    // A name with "/" or "@" in it would lead somewhere else.
    const Result<Url> reread = Url::Parse(url->ToString());
    // A name that reads back as another host is refused, as "b.test/elsewhere" would read back as
    // "b.test".
    if (!reread || reread->host != url->host) return Failure{Format("'{0}' is no host name", newHostName)};
    return url->ToString();
}

}
