/*
 * Measures SVG texts by scanning them, cuts single elements out of their definitions, and draws
 * SVGs into pixels with librsvg and cairo. CutSvgPart collects the definitions an element needs,
 * has librsvg measure it inside a large view, and then wraps the same definitions in a view that
 * fits. Size and attributes are read from the opening tag alone, without a parser.
 */
#include "engine/drawing/Svg.h"
#include "engine/base/Strings.h"
#include <charconv>
#include <librsvg/rsvg.h>
#include <map>
#include <set>

namespace engine {

namespace {

using Document = std::shared_ptr<RsvgHandle>;

// Takes over the error: its message is copied before the error is freed. Null is allowed and gives
// the general message.
Failure Take(GError* error) {
    Failure failure{error ? error->message : "no SVG picture"};
    g_clear_error(&error);
    return failure;
}

// The shared pointer owns the handle's one reference and gives it back through g_object_unref when
// the last Document goes.
Result<Document> Parse(std::string_view svg) {
    GError* error = nullptr;
    RsvgHandle* handle = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error);
    if (!handle) return Take(error);
    return Document(handle, g_object_unref);
}

// Ends before the '>'. If there is none, the length is larger than the text and substr stops at
// its end.
std::string_view OpeningTag(std::string_view svg) {
    const std::size_t start = svg.find("<svg");
    return start == svg.npos ? std::string_view() : svg.substr(start, svg.find('>', start) - start);
}

// The name must follow white space and be followed by = and a quote, so a search for "width"
// passes over "stroke-width". The value ends at the same kind of quote that opened it.
std::string_view AttributeIn(std::string_view tag, std::string_view name) {
    for (std::size_t at = tag.find(name); at != tag.npos; at = tag.find(name, at + 1)) {
        const std::string_view rest = tag.substr(at + name.size());
        if (at > 0 && std::isspace(std::uint8_t(tag[at - 1])) && (rest.starts_with("=\"") || rest.starts_with("='")))
            return rest.substr(2, rest.find(rest[1], 2) - 2);
    }
    return {};
}

// The outermost elements, seen through <defs>.
std::vector<std::string_view> ElementsOf(std::string_view definitions) {
    std::vector<std::string_view> elements;
    int depth = 0;
    for (std::size_t at = 0, begin = 0; (at = definitions.find('<', at)) != definitions.npos;) {
        const std::string_view rest = definitions.substr(at);
        const std::string_view ending = rest.starts_with("<!--") ? "-->" : rest.starts_with("<![") ? "]]>" : ">";
        // Without its ending, a tag reaches to the end of the text, so `at` still moves on and the
        // loop stops.
        const std::size_t length = std::min(rest.find(ending), rest.size() - ending.size()) + ending.size();
        const std::string_view tag = rest.substr(0, length);
        const std::size_t start = std::exchange(at, at + length);
        // Comments and the like do not change the depth. A <defs> tag at depth 0 is passed over,
        // which makes its children the outermost elements; one inside an element stays part of
        // that element.
        if (tag.starts_with("<!") || (depth == 0 && (tag.starts_with("<defs") || tag.starts_with("</defs")))) continue;
        if (depth == 0) begin = start;
        // In <g><path/></g> the depth goes 1, 1, 0 and gives one element. A lone <path/> leaves it
        // at 0 and is an element at once.
        if (tag.starts_with("</")) --depth;
        else if (!tag.ends_with("/>")) ++depth;
        if (depth == 0) elements.push_back(definitions.substr(begin, at - begin));
    }
    return elements;
}

// What this part is made of. A sheet has dozens of parts, and to parse them all for each would take longer than to draw it.
std::string DefinitionsOf(const std::string& id, std::string_view definitions) {
    // A search outwards from the id: each element that is used adds the ids it mentions to
    // `wanted`, until no new ones turn up. The views point into `id` and `definitions`, which
    // outlive them here.
    const std::vector<std::string_view> elements = ElementsOf(definitions);
    std::map<std::string_view, std::size_t> placeOf;
    std::vector<std::string_view> wanted{id};
    // Sorted by place, so the kept elements come out in the order of the document, and each once.
    // It also ends the search when elements refer to each other in a circle.
    std::set<std::size_t> used;
    const auto use = [&](std::size_t place) {
        if (!used.insert(place).second) return;
        const std::string_view text = elements[place];
        for (std::size_t at = text.find('#'); at != text.npos; at = text.find('#', at + 1)) // before a colour too; none is an id
            wanted.push_back(text.substr(at + 1, text.find_first_of("\"')", at) - at - 1));
    };
    for (std::size_t place = 0; place < elements.size(); ++place) {
        const std::string_view text = elements[place];
        // Styles are kept without being asked for, since elements refer to them by class or name
        // and not by an id.
        if (text.starts_with("<style")) use(place);
        for (std::size_t at = 0; (at = text.find(" id=", at)) != text.npos;) {
            // Passes the space, id, = and the quote. An id deep inside leads to the outermost
            // element round it, and of equal ids the first counts.
            at += 5;
            placeOf.emplace(text.substr(at, text.find_first_of("\"'", at) - at), place);
        }
    }
    // Goes by index because use() appends to `wanted` during the loop, which would break
    // iterators.
    for (std::size_t i = 0; i < wanted.size(); ++i)
        if (const auto found = placeOf.find(wanted[i]); found != placeOf.end()) use(found->second);

    std::string kept = "<defs>";
    for (const std::size_t place : used) kept += elements[place];
    return kept + "</defs>";
}

// The <use> has a fixed id, so CutSvgPart can ask for its geometry under the same name whatever
// the part is called.
std::string Showing(const std::string& id, std::string_view definitions, const Box& box) {
    return Format(
        R"(<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="{0} {1} {2} {3}")"
        R"(>{4}<use id="the-part" href="#{5}"/></svg>)",
        box.min.x, box.min.y, box.Size().x, box.Size().y, definitions, id);
}

}

std::vector<float> SvgNumbers(std::string_view svg, std::string_view attribute) {
    const std::string_view text = AttributeIn(OpeningTag(svg), attribute);
    std::vector<float> numbers;
    for (const char *at = text.data(), *end = at + text.size(); at < end;) {
        float number = 0;
        const auto [next, error] = std::from_chars(at, end, number);
        if (error == std::errc()) numbers.push_back(number);
        // Where no number starts, `next` stays at `at`, so one character is skipped. "0 0 20.5,10"
        // gives four numbers, and "100px" gives 100.
        at = std::max(next, at + 1);
    }
    return numbers;
}

std::optional<Vector> SvgSize(std::string_view svg) {
    const auto viewBox = SvgNumbers(svg, "viewBox");
    const auto width = SvgNumbers(svg, "width");
    const auto height = SvgNumbers(svg, "height");
    Vector size;
    if (viewBox.size() == 4) size = {viewBox[2], viewBox[3]};
    else if (!width.empty() && !height.empty()) size = {width[0], height[0]};
    // Written so that nan fails too, and the product also rules out sizes whose area overflows.
    if (size.x > 0 && size.y > 0 && std::isfinite(size.x * size.y)) return size;
    return std::nullopt;
}

Result<SvgPart> CutSvgPart(std::string_view svg, const std::string& id) {
    constexpr std::string_view closing = "</defs>";
    // A missing tag is npos, the largest value, so the minimum is the one that exists, or npos if
    // neither does.
    const std::size_t start = std::min(svg.find("<defs"), svg.find("<style")); // the parts' style may stand before them
    const std::size_t end = svg.rfind(closing);
    if (start == svg.npos || end == svg.npos || end < start) return Failure{"no <defs>"};
    const std::string definitions = DefinitionsOf(id, svg.substr(start, end + closing.size() - start));

    const Box searched = Box::Around({}, Vector::Both(8192));
    const auto document = Parse(Showing(id, definitions, searched));
    if (!document) return Failure{document.Why()};
    // As large as the view box, so one pixel is one unit and the ink needs no scaling, only the
    // shift by searched.min further down.
    const RsvgRectangle viewport{0, 0, searched.Size().x, searched.Size().y};
    RsvgRectangle ink{};
    rsvg_handle_get_geometry_for_layer(document->get(), "#the-part", &viewport, &ink, nullptr, nullptr);
    // The ink starts out empty and the call's own error is not asked for, so an unknown id and an
    // element that draws nothing both end here.
    if (!(ink.width > 0 && ink.height > 0)) return Failure{"no part '" + id + "'"};

    const Vector rim = Vector::Both(2); // keeps the soft edge
    // Rounded outwards to whole units before the rim is added: ink from 10.3 to 15.5 becomes 10 to
    // 16, and then 8 to 18.
    const Vector min = Vector{float(std::floor(ink.x)), float(std::floor(ink.y))} - rim;
    const Vector max = Vector{float(std::ceil(ink.x + ink.width)), float(std::ceil(ink.y + ink.height))} + rim;
    const Box box{min + searched.min, max + searched.min};
    return SvgPart{Showing(id, definitions, box), box};
}

Result<Pixels> RasteriseSvg(std::string_view svg, int width, int height) {
    const auto document = Parse(svg);
    if (!document) return Failure{document.Why()};
    const Vector size = SvgSize(svg).value_or(Vector{float(width), float(height)});
    Pixels pixels(width, height);
    auto* bytes = reinterpret_cast<unsigned char*>(pixels.rgba.data());
    // Cairo draws straight into the memory of `pixels` and does not own it, so `pixels` must
    // outlive the surface.
    cairo_surface_t* surface = cairo_image_surface_create_for_data(bytes, CAIRO_FORMAT_ARGB32, width, height, width * 4);
    cairo_t* cairo = cairo_create(surface);
    // Each axis has its own scale: a size of 100 by 50 in 200 by 200 pixels is scaled by 2 and 4.
    cairo_scale(cairo, width / double(size.x), height / double(size.y));
    const RsvgRectangle viewport{0, 0, size.x, size.y};
    GError* error = nullptr;
    const bool drawn = rsvg_handle_render_document(document->get(), cairo, &viewport, &error);
    // Destroyed before the pixels are read, as cairo may hold back drawing until its surface is
    // finished.
    cairo_destroy(cairo);
    cairo_surface_destroy(surface);
    if (!drawn) return Take(error);
    // Swaps red and blue and leaves green and alpha: 0xff112233 becomes 0xff332211.
    for (std::uint32_t& pixel : pixels.rgba)
        pixel = (pixel & 0xff00ff00) | (pixel & 0xff) << 16 | (pixel >> 16 & 0xff); // was BGRA
    return pixels;
}

}
