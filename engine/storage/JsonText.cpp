// Json from text and to text.
#include "engine/storage/Json.h"
#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>
#include <unordered_map>

namespace engine {

namespace {

// Copying, comparing and writing recurse, so nothing deeper than this is ever read.
constexpr std::size_t deepestNesting = 200;

// Builds a value from the parser's events; the parser gives the operations their names.
class Builder {
public:
    Json result;
    // Set when a parse stops early on a syntax error or on the depth limit.
    std::string why;

    bool null() { return Add(nullptr); }
    bool boolean(bool flag) { return Add(flag); }
    bool number_integer(std::int64_t number) { return Add(number); }
    // Integers are kept as signed 64 bits, so 9223372036854775808, one above the largest, becomes
    // a double and may lose digits.
    bool number_unsigned(std::uint64_t number) { return Add(number <= INT64_MAX ? Json(number) : Json(double(number))); }
    bool number_float(double number, const std::string&) { return Add(number); }
    bool string(std::string& text) { return Add(std::move(text)); }
    bool binary(nlohmann::json::binary_t&) { return false; }
    bool start_object(std::size_t) { return Open(true); }
    bool start_array(std::size_t) { return Open(false); }
    bool end_object() { return Close(); }
    bool end_array() { return Close(); }

    // Of two members with one name the later value counts.
    bool key(std::string& name) {
        Container& object = open.back();
        // The map takes its own copy of the name, so the name can still be moved into members
        // below. In {"a":1,"b":[],"a":[2]} the second "a" finds place 0 again, and its value
        // replaces the 1.
        const auto [place, isNew] = object.places.try_emplace(name, object.members.size());
        if (isNew) object.members.emplace_back(std::move(name), nullptr);
        object.current = place->second;
        return true;
    }

    // Without the parser's quote of the input, which may be a secret on its way to a log.
    bool parse_error(std::size_t, const std::string&, const std::exception& error) {
        const std::string_view message = error.what();
        // The message begins with the exception's id in brackets, which is skipped. If there is no
        // "; last read", the length becomes huge and substr simply takes the rest.
        const std::size_t start = message.find("] ") + 2;
        why = message.substr(start, message.find("; last read") - start);
        return false;
    }

private:
    // Only one of items and members is filled, as isObject says. places maps a name to its index
    // in members, and current is the member whose value comes next.
    struct Container {
        bool isObject;
        Json::List items;
        Json::Members members;
        std::unordered_map<std::string, std::size_t> places;
        std::size_t current = 0;
    };

    // A value goes to the innermost open container, or becomes the result if none is open. For an
    // object, key must have come first, as it sets current.
    bool Add(Json value) {
        if (open.empty()) result = std::move(value);
        else if (open.back().isObject) open.back().members[open.back().current].second = std::move(value);
        else open.back().items.push_back(std::move(value));
        return true;
    }

    bool Open(bool isObject) {
        // The 200th container still opens, the 201st ends the parse.
        if (open.size() == deepestNesting) {
            why = "nested too deeply";
            return false;
        }
        open.push_back({isObject});
        return true;
    }

    bool Close() {
        // Taken off the stack before it is added, so that Add sees the parent and not the
        // container itself.
        Container closed = std::move(open.back());
        open.pop_back();
        return Add(closed.isObject ? Json(std::move(closed.members)) : Json(std::move(closed.items)));
    }

    std::vector<Container> open;
};

class Writer {
public:
    explicit Writer(bool indented) : indented(indented) {}

    // Callable on a temporary only, because it moves the text out and leaves the writer spent.
    std::string Written(const Json& json) && {
        Write(json);
        return std::move(text);
    }

private:
    void Write(const Json& json) {
        // Integers are asked for before numbers in general, so that 9007199254740993 is not
        // rounded by passing through a double.
        if (json.IsNull()) text += "null";
        else if (json.IsBool()) text += json.AsBool() ? "true" : "false";
        else if (json.IsInteger()) text += std::to_string(json.AsInteger());
        else if (json.IsNumber()) WriteNumber(json.AsNumber());
        else if (json.IsText()) WriteText(json.AsText());
        else if (json.IsList()) WriteAll('[', json.Items(), ']');
        else WriteAll('{', json.Entries(), '}');
    }

    // WriteAll picks this overload for the entries of an object, and the other for the items of a
    // list.
    void Write(const std::pair<std::string, Json>& member) {
        WriteText(member.first);
        text += indented ? ": " : ":";
        Write(member.second);
    }

    template <class T> void WriteAll(char opening, const std::vector<T>& all, char closing) {
        text += opening;
        depth++;
        for (const T& one : all) {
            // Comparing addresses finds the first element without a counter, even if a later one
            // has an equal value.
            if (&one != &all.front()) text += ',';
            BreakLine();
            Write(one);
        }
        // Lowered before the last line break, so the closing bracket lines up with the line that
        // opened it. An empty container stays "[]" or "{}" even when indented.
        depth--;
        if (!all.empty()) BreakLine();
        text += closing;
    }

    void WriteNumber(double number) {
        // JSON has no infinity or NaN, so they become null.
        if (!std::isfinite(number)) return Write(Json());
        // The shortest form that reads back to the same double takes at most 24 characters, so 32
        // are enough.
        char buffer[32];
        const std::string_view digits(buffer, std::to_chars(buffer, std::end(buffer), number).ptr);
        text += digits;
        // 1.0 comes out as "1" and would be read back as an integer; ".0" keeps it a
        // floating-point number. "1e+30" needs nothing.
        if (digits.find_first_of(".e") == digits.npos) text += ".0";
    }

    // Bytes that are no UTF-8 are replaced: what is written can always be read again.
    void WriteText(const std::string& plain) {
        text += nlohmann::json(plain).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
    }

    void BreakLine() {
        if (indented) text.append("\n").append(2 * depth, ' ');
    }

    const bool indented;
    std::size_t depth = 0;
    std::string text;
};

}

Result<Json> Json::Parse(std::string_view text) {
    // Anything but blanks or comments after the first value is an error, so "1 2" is refused.
    const bool wholeText = true, allowComments = true;
    Builder builder;
    if (!nlohmann::json::sax_parse(text, &builder, nlohmann::json::input_format_t::json, wholeText, allowComments))
        return Failure{builder.why};
    return std::move(builder.result);
}

std::string Json::Compact() const {
    return Writer(false).Written(*this);
}

std::string Json::Indented() const {
    return Writer(true).Written(*this);
}

}
