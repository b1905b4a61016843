#include "engine/graphics/Svg.h"

#include <charconv>
#include <cmath>
#include <map>
#include <utility>

#include "engine/base/Strings.h"

namespace {

constexpr size_t NOWHERE = std::string_view::npos;
constexpr std::string_view SPACE = " \t\r\n";
constexpr float LARGEST_DRAWING = 32768;

// Beyond these the loader would be busy for minutes, or for good. The game's own art comes to a tenth at most.
constexpr size_t LONGEST_TEXT = 1 << 20;
constexpr double LONGEST_SHAPE = 1 << 16;  // of text; its points are compared with each other
constexpr double MOST_DASHES = 4e6;

struct Attribute {
    size_t begin = 0, end = 0;
    std::string_view value;
};

std::optional<Attribute> FindAttribute(std::string_view tag, std::string_view name) {
    for (size_t next = 0, open; (open = tag.find_first_of("\"'", next)) != NOWHERE;) {
        const size_t close = tag.find(tag[open], open + 1);
        if (close == NOWHERE) break;
        const size_t nameEnd = tag.find_last_not_of(" \t\r\n=", open - 1) + 1;
        const size_t nameBegin = tag.find_last_of(SPACE, nameEnd - 1) + 1;
        if (nameBegin < nameEnd && tag.substr(nameBegin, nameEnd - nameBegin) == name)
            return Attribute{nameBegin, close + 1, tag.substr(open + 1, close - open - 1)};
        next = close + 1;
    }
    return {};
}

std::string Without(std::string tag, std::initializer_list<std::string_view> attributes) {
    for (const std::string_view name : attributes)
        if (const auto found = FindAttribute(tag, name)) tag.erase(found->begin, found->end - found->begin);
    return tag;
}

// The loader would draw the shapes inside them.
std::string WithoutComments(std::string_view text) {
    std::string kept;
    for (size_t open; (open = text.find("<!--")) != NOWHERE;) {
        kept += text.substr(0, open);
        const size_t close = text.find("-->", open);
        text = close == NOWHERE ? "" : text.substr(close + 3);
    }
    return kept += text;
}

// The sum of the numbers in it, without their signs. Colours and names behind a # are none.
double Extent(std::string_view text) {
    double sum = 0;
    for (size_t at = 0; (at = text.find_first_of("#.0123456789", at)) != NOWHERE;) {
        if (text[at] == '#') {
            at = std::min(text.find_first_of("\"' ;)", at), text.size());
            continue;
        }
        double number = 0;
        const auto [end, error] = std::from_chars(text.data() + at, text.data() + text.size(), number);
        sum += error == std::errc::result_out_of_range ? INFINITY : number;
        at = std::max<size_t>(end - text.data(), at + 1);
    }
    return sum;
}

// The shortest pattern of dashes and gaps that it asks for.
double ShortestPattern(std::string_view text) {
    double shortest = INFINITY;
    constexpr std::string_view NAME = "dasharray";
    for (size_t at = 0; (at = text.find(NAME, at)) != NOWHERE; ++at) {
        const size_t begin = std::min(text.find_first_not_of("=: \"'", at + NAME.size()), text.size());
        const double length = Extent(text.substr(begin, text.find_first_of("\"';}", begin) - begin));
        if (length > 0) shortest = std::min(shortest, length);
    }
    return shortest;
}

bool IsSoonDrawn(std::string_view text) {
    if (text.size() > LONGEST_TEXT) return false;
    double work = 0, dashes = 0, inherited = INFINITY;
    const bool isDashed = Contains(text, "dasharray");
    for (size_t open = text.find('<'), next; open != NOWHERE; open = next) {
        next = text.find('<', open + 1);
        const std::string_view tag = text.substr(open, next - open);  // with the text behind it, as in <style>
        work += std::pow(tag.size() / LONGEST_SHAPE, 2);
        if (!isDashed) continue;
        const double pattern = ShortestPattern(tag);
        if (tag.starts_with("<g") || tag.starts_with("<s")) inherited = std::min(inherited, pattern);
        dashes += 8 * Extent(tag) / std::min(inherited, pattern);  // no line is longer than eight times its numbers
    }
    return work <= 1 && dashes <= MOST_DASHES;
}

// Of two rules for one class the loader takes only the later, so all that is said about a class is put into one.
std::string MergedRules(std::string_view rules) {
    std::map<std::string, std::string> declarations;
    for (const std::string& rule : Split(rules, '}')) {
        const size_t brace = rule.find('{');
        if (brace == NOWHERE) continue;
        for (const std::string& selector : Split(rule.substr(0, brace), ','))
            declarations[Trim(selector)] += Trim(rule.substr(brace + 1)) + ';';
    }
    std::string merged;
    for (const auto& [selector, text] : declarations)
        merged += Concat(selector, '{', ReplaceAll(text, ";;", ";"), "}\n");
    return merged;
}

std::string WithPalette(std::string head, std::string_view palette) {
    const size_t open = head.rfind("<style"), close = head.rfind("</style>");
    if (open == NOWHERE || close == NOWHERE || close < open)
        return Concat("<style>", MergedRules(palette), "</style>", head);
    const size_t begin = std::min(head.find('>', open) + 1, close);
    return head.replace(begin, close - begin, MergedRules(Concat(head.substr(begin, close - begin), palette)));
}

}  // namespace

std::optional<Svg> Svg::Parse(std::string_view source) {
    const std::string text = WithoutComments(source);
    const size_t begin = text.find("<svg"), end = text.find('>', begin);
    if (end == NOWHERE || !IsSoonDrawn(text)) return {};

    Svg svg;
    svg._root = text.substr(begin + 4, end - begin - 4);
    svg._body = text.substr(end + 1, text.rfind("</svg>") - end - 1);
    const auto numbers = [&](std::string_view name) { return svg.Numbers(name).value_or(std::vector<float>()); };
    const auto box = numbers("viewBox"), width = numbers("width"), height = numbers("height");
    if (width.size() == 1 && height.size() == 1) svg.view.max = svg.size = {width[0], height[0]};
    if (box.size() == 4) svg.view = {{box[0], box[1]}, {box[0] + box[2], box[1] + box[3]}};
    if (svg.size == Vec2{}) svg.size = svg.view.Size();
    if (svg.view.IsEmpty() || std::min(svg.size.x, svg.size.y) <= 0 ||
        std::max(svg.size.x, svg.size.y) > LARGEST_DRAWING)
        return {};
    svg.FindGroups();
    return svg;
}

void Svg::FindGroups() {
    int depth = 0;
    bool inGroup = false;
    for (size_t open, close = 0; (open = _body.find('<', close)) != NOWHERE;) {
        if ((close = _body.find('>', open)) == NOWHERE) break;
        const std::string_view tag = std::string_view(_body).substr(open, ++close - open);
        if (tag[1] == '!' || tag[1] == '?') continue;
        if (depth == 0 && tag[1] == 'g' && SPACE.find(tag[2]) != NOWHERE) {
            const auto id = FindAttribute(tag, "id");
            inGroup = id.has_value();
            if (id) _groups.push_back({std::string(id->value), open, _body.size()});
        }
        if (!tag.ends_with("/>")) depth += tag[1] == '/' ? -1 : 1;
        if (depth == 0 && std::exchange(inGroup, false)) _groups.back().end = close;
    }
}

std::optional<std::vector<float>> Svg::Numbers(std::string_view rootAttribute) const {
    const auto attribute = FindAttribute(_root, rootAttribute);
    if (!attribute) return {};
    std::vector<float> numbers;
    for (const std::string& word : SplitWords(ReplaceAll(ReplaceAll(attribute->value, ",", " "), "px", ""))) {
        const auto number = ParseFloat(word);
        if (!number) return std::vector<float>();
        numbers.push_back(*number);
    }
    return numbers;
}

std::vector<std::string> Svg::Groups() const {
    std::vector<std::string> ids;
    for (const Group& group : _groups) ids.push_back(group.id);
    return ids;
}

std::optional<Svg> Svg::Part(std::string_view id, std::string_view palette) const {
    const auto group = std::ranges::find(_groups, id, &Group::id);
    if (group == _groups.end()) return {};
    const std::string head = _body.substr(0, _groups.front().begin);
    const size_t inside = _body.find('>', group->begin) + 1;

    Svg part;
    part.view = view;
    part.size = size;
    part._root = _root;
    part._body = Concat(palette.empty() ? head : WithPalette(head, palette),
                        Without(_body.substr(group->begin, inside - group->begin), {"display"}),
                        _body.substr(inside, group->end - inside));
    return part;
}

Bitmap Svg::Render(Rect area, int width, int height) const {
    const std::string text =
        Concat("<svg width='", width, "' height='", height, "' preserveAspectRatio='none' viewBox='", area.min.x, ' ',
               area.min.y, ' ', area.Width(), ' ', area.Height(), "' ",
               Without(_root, {"width", "height", "viewBox", "preserveAspectRatio"}), ">", _body, "</svg>");
    auto bitmap = Bitmap::Decode(text);
    return bitmap && bitmap->width == width && bitmap->height == height ? std::move(*bitmap) : Bitmap(width, height);
}

size_t Svg::Hash() const { return std::hash<std::string>()(_root) * 31 + std::hash<std::string>()(_body); }

// A percentage may be one of the view box, which each strip replaces by its own.
bool Svg::CanRenderInStrips() const { return !Contains(_body, "%"); }
