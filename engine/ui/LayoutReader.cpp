/*
 * Turns JSON text into widget trees, with tables that map kind names to factories and member names
 * to setters. load reads and parses a path once, keeps the result in gFiles and builds a new tree
 * from it on each call. Before parsing, markKinds tags the first key of an object so that build
 * can find the kind again. build creates the widget, applies parts, then members in table order,
 * then children. Converters throw a Fault, which attempt catches and logs with its line, so one
 * bad member doesn't stop the rest.
 */
#include "engine/ui/LayoutReader.h"

#include <json/json.h>

#include <map>
#include <memory>
#include <set>

#include "engine/base/Log.h"
#include "engine/system/Files.h"
#include "engine/ui/Button.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/DigitText.h"
#include "engine/ui/ListView.h"
#include "engine/ui/LoadingBar.h"
#include "engine/ui/PageView.h"
#include "engine/ui/Picture.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/SliderControl.h"
#include "engine/ui/Switch.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextBox.h"

namespace engine {
namespace {

using Json::Value;

/// What a layout says can't be done; the line is added where it is caught.
struct Fault {
    std::string what;
};

// --- values

float number(const Value& v) {
    // A number in quotes is a string to the parser and is refused here, not converted.
    if (!v.isNumeric()) throw Fault{"wants a number"};
    return v.asFloat();
}

bool flag(const Value& v) {
    if (!v.isBool()) throw Fault{"wants true or false"};
    return v.asBool();
}

std::string words(const Value& v) {
    if (!v.isString()) throw Fault{"wants a text"};
    return v.asString();
}

Vec2 pair(const Value& v) {
    if (!v.isArray() || v.size() != 2) throw Fault{"wants two numbers, [x, y]"};
    return {number(v[0]), number(v[1])};
}

Size size(const Value& v) {
    Vec2 p = pair(v);
    return {p.x, p.y};
}

Caps four(const Value& v) {
    // true and false carry no widths, so the default Caps goes out; whether slicing is on at all
    // is decided by isNine from the same value.
    if (v.isBool()) return {};
    if (v.isNumeric()) return {number(v), number(v), number(v), number(v)};
    if (!v.isArray() || v.size() != 4) throw Fault{"wants one number, or [left, top, right, bottom]"};
    return {number(v[0]), number(v[1]), number(v[2]), number(v[3])};
}

bool isNine(const Value& v) {
    // Only a plain false switches slicing off. A number or an array counts as on, even when its
    // widths are 0.
    return !v.isBool() || v.asBool();
}

Tint paint(const Value& v) {
    std::string text = words(v);
    // An empty text passes this test, as it holds no wrong character, and is refused by the length
    // test below. Both come before std::stoul, whose own exceptions attempt wouldn't catch.
    bool isHex = text.find_first_not_of("0123456789abcdefABCDEF") == text.npos;
    if (!isHex || (text.size() != 6 && text.size() != 8)) throw Fault{"wants a colour, \"rrggbb\""};
    // Six digits get an opaque alpha: "ff8000" becomes ff8000ff, which splits into red 255, green
    // 128, blue 0 and alpha 255.
    unsigned long bits = std::stoul(text.size() == 6 ? text + "ff" : text, nullptr, 16);
    auto byte = [bits](int shift) { return static_cast<uint8_t>(bits >> shift); };
    return {byte(24), byte(16), byte(8), byte(0)};
}

Rgb color(const Value& v) {
    // Eight digits are accepted here too, but their alpha is dropped; "fill" fetches it with a
    // second call of paint.
    Tint tint = paint(v);
    return {tint.r, tint.g, tint.b};
}

std::string picture(const Value& v) {
    std::string path = words(v);
    // An empty path passes and reaches the setter. A missing file throws before the setter is
    // called, so the widget keeps what it had.
    if (!path.empty() && !Files::exists(path)) throw Fault{"finds no picture " + path};
    return path;
}

template <class T>
T choice(const Value& v, const std::map<std::string, T>& choices) {
    auto found = choices.find(words(v));
    if (found != choices.end()) return found->second;
    // The map is sorted by name, so the message lists the choices alphabetically, whatever their
    // order at the call.
    std::string all;
    for (auto& [name, value] : choices)
        all += (all.empty() ? "\"" : ", \"") + name + "\"";
    throw Fault{"wants one of " + all};
}

Align align(const Value& v) {
    // The type is spelled out because it can't be deduced from a braced list.
    return choice<Align>(v, {{"left", Align::Left}, {"middle", Align::Middle}, {"right", Align::Right}});
}

// --- members

using Setter = std::function<bool(Widget&, const Value&)>;

/// A setter for one kind of widgets, and those derived from it.
template <class T>
Setter on(void (*set)(T&, const Value&)) {
    return [set](Widget& widget, const Value& value) {
        // The result tells whether the widget is of this kind, not whether the value was good; a
        // bad value leaves through a Fault. On false, build goes on to the next entry of the same
        // name.
        auto* kind = dynamic_cast<T*>(&widget);
        if (kind) set(*kind, value);
        return kind != nullptr;
    };
}

struct Member {
    const char* name;
    Setter set;
};

/// In the order in which they are applied: pictures before sizes, sizes before what depends on them.
const std::vector<Member>& members() {
    using W = Widget;
    using V = const Value;
    // Built once, at the first call. A name may occur several times, once for each kind that has
    // it, and the first entry that fits the widget wins. The order here counts, not that in the
    // file: "outline" sets the width to 2, so "outlinewidth" has to come after it, and "size"
    // comes after the pictures and texts.
    static const std::vector<Member> all{
        // pictures
        {"file", on<Picture>([](Picture& w, V& v) { w.loadTexture(picture(v)); })},
        {"file", on<Button>([](Button& w, V& v) { w.loadTextureNormal(picture(v)); })},
        {"pressed", on<Button>([](Button& w, V& v) { w.loadTexturePressed(picture(v)); })},
        {"disabled", on<Button>([](Button& w, V& v) { w.loadTextureDisabled(picture(v)); })},
        {"file", on<CheckBox>([](CheckBox& w, V& v) { w.loadTextureBox(picture(v)); })},
        {"pressed", on<CheckBox>([](CheckBox& w, V& v) { w.loadTextureBoxPressed(picture(v)); })},
        {"mark", on<CheckBox>([](CheckBox& w, V& v) { w.loadTextureMark(picture(v)); })},
        {"file", on<LoadingBar>([](LoadingBar& w, V& v) { w.loadTexture(picture(v)); })},
        {"background", on<Panel>([](Panel& w, V& v) { w.setBackgroundImage(picture(v)); })},
        {"background", on<TextBox>([](TextBox& w, V& v) { w.setBackgroundImage(picture(v)); })},
        {"nine", on<Picture>([](Picture& w, V& v) { w.setNineSlice(isNine(v), four(v)); })},
        {"nine", on<Button>([](Button& w, V& v) { w.setNineSlice(isNine(v), four(v)); })},
        {"nine", on<LoadingBar>([](LoadingBar& w, V& v) { w.setNineSlice(isNine(v), four(v)); })},
        {"nine", on<Panel>([](Panel& w, V& v) { w.setBackgroundNineSlice(isNine(v), four(v)); })},
        {"nine", on<TextBox>([](TextBox& w, V& v) { w.setBackgroundNineSlice(isNine(v), four(v)); })},
        {"fill", on<Panel>([](Panel& w, V& v) { w.setBackgroundColor(color(v), paint(v).a); })},
        {"clip", on<Panel>([](Panel& w, V& v) { w.setClippingEnabled(flag(v)); })},
        {"flip", on<Picture>([](Picture& w, V& v) {
             // Both directions are set each time, so "x" also takes back a vertical flip.
             w.setFlippedX(words(v).find('x') != std::string::npos);
             w.setFlippedY(words(v).find('y') != std::string::npos);
         })},

        // texts
        {"font", on<Text>([](Text& w, V& v) { w.setFontSize(number(v)); })},
        {"font", on<Button>([](Button& w, V& v) { w.setTitleFontSize(number(v)); })},
        {"font", on<TextBox>([](TextBox& w, V& v) { w.setFontSize(number(v)); })},
        {"fontfile", on<Text>([](Text& w, V& v) { w.setFontName(words(v)); })},
        {"fontfile", on<Button>([](Button& w, V& v) { w.setTitleFontName(words(v)); })},
        {"fontfile", on<TextBox>([](TextBox& w, V& v) { w.setFontName(words(v)); })},
        {"color", on<Text>([](Text& w, V& v) { w.setTextColor(color(v)); })},
        {"color", on<Button>([](Button& w, V& v) { w.setTitleColor(color(v)); })},
        {"color", on<TextBox>([](TextBox& w, V& v) { w.setTextColor(color(v)); })},
        {"align", on<Text>([](Text& w, V& v) { w.setAlign(align(v), w.getAlignVertical()); })},
        {"align", on<TextBox>([](TextBox& w, V& v) { w.setAlign(align(v)); })},
        {"outline", on<Text>([](Text& w, V& v) { w.setOutline(color(v), 2); })},
        {"maxwidth", on<Text>([](Text& w, V& v) { w.setMaxWidth(number(v)); })},
        {"outlinewidth", on<Text>([](Text& w, V& v) { w.setOutline(w.getOutlineColor(), number(v)); })},
        {"valign", on<Text>([](Text& w, V& v) {
             // setAlign takes both axes at once, so the horizontal one is read back and passed on
             // unchanged, just as "align" does with the vertical one.
             w.setAlign(w.getAlign(), choice<AlignVertical>(v, {{"top", AlignVertical::Top},
                                                                {"middle", AlignVertical::Middle},
                                                                {"bottom", AlignVertical::Bottom}}));
         })},
        {"text", on<Text>([](Text& w, V& v) { w.setString(words(v)); })},
        {"title", on<Button>([](Button& w, V& v) { w.setTitleText(words(v)); })},
        {"max", on<TextBox>([](TextBox& w, V& v) { w.setMaxLength(static_cast<int>(number(v))); })},
        {"password", on<TextBox>([](TextBox& w, V& v) { w.setPasswordEnabled(flag(v)); })},
        {"hint", on<TextBox>([](TextBox& w, V& v) { w.setPlaceHolder(words(v)); })},
        {"hintcolor", on<TextBox>([](TextBox& w, V& v) { w.setPlaceHolderColor(color(v)); })},
        {"text", on<TextBox>([](TextBox& w, V& v) { w.setString(words(v)); })},
        {"text", on<DigitText>([](DigitText& w, V& v) { w.setString(words(v)); })},

        // the place
        {"size", on<W>([](W& w, V& v) { w.setContentSize(size(v)); })},
        {"anchor", on<W>([](W& w, V& v) { w.setAnchorPoint(pair(v)); })},
        {"at", on<W>([](W& w, V& v) { w.setPosition(pair(v)); })},
        {"pin", on<W>([](W& w, V& v) { w.setPin(pair(v)); })},
        {"margin", on<W>([](W& w, V& v) {
             Caps m = four(v);
             w.setMargin({m.left, m.top, m.right, m.bottom});
         })},
        {"scale", on<W>([](W& w, V& v) {
             // A single number scales both axes alike.
             Vec2 scale = v.isArray() ? pair(v) : Vec2{number(v), number(v)};
             w.setScale(scale.x, scale.y);
         })},
        {"rotation", on<W>([](W& w, V& v) { w.setRotation(number(v)); })},
        {"z", on<W>([](W& w, V& v) { w.setZOrder(static_cast<int>(number(v))); })},
        {"tag", on<W>([](W& w, V& v) { w.setTag(static_cast<int>(number(v))); })},

        // the look and state
        {"opacity", on<W>([](W& w, V& v) { w.setOpacity(static_cast<int>(number(v))); })},
        {"tint", on<W>([](W& w, V& v) { w.setColor(color(v)); })},
        {"visible", on<W>([](W& w, V& v) { w.setVisible(flag(v)); })},
        {"enabled", on<W>([](W& w, V& v) { w.setEnabled(flag(v)); })},
        {"bright", on<W>([](W& w, V& v) { w.setBright(flag(v)); })},
        {"touch", on<W>([](W& w, V& v) {
             // "through" has to be tested first, since flag throws for a text. Any other text
             // still ends in that Fault, before either setter has run.
             bool through = v.isString() && v.asString() == "through";
             w.setTouchEnabled(through || flag(v));
             w.setSwallowTouches(!through);
         })},

        // what is particular to a kind
        {"inner", on<ScrollView>([](ScrollView& w, V& v) {
             w.setInnerContainerSize(size(v));
             w.jumpToTop();
         })},
        {"direction", on<ScrollView>([](ScrollView& w, V& v) {
             using D = ScrollView::Direction;
             w.setDirection(choice<D>(v, {{"vertical", D::Vertical},
                                          {"horizontal", D::Horizontal},
                                          {"both", D::Both},
                                          {"none", D::None}}));
         })},
        {"gap", on<ListView>([](ListView& w, V& v) { w.setItemsMargin(number(v)); })},
        {"bounce", on<ScrollView>([](ScrollView& w, V& v) { w.setBounceEnabled(flag(v)); })},
        {"percent", on<LoadingBar>([](LoadingBar& w, V& v) { w.setPercent(number(v)); })},
        {"direction", on<LoadingBar>([](LoadingBar& w, V& v) {
             using D = LoadingBar::Direction;
             w.setDirection(choice<D>(v, {{"left", D::FromLeft}, {"right", D::FromRight}}));
         })},
        {"checked", on<CheckBox>([](CheckBox& w, V& v) { w.setSelected(flag(v)); })},
        {"checked", on<Switch>([](Switch& w, V& v) { w.setOn(flag(v)); })},
        {"range", on<SliderControl>([](SliderControl& w, V& v) { w.setRange(pair(v).x, pair(v).y); })},
        {"value", on<SliderControl>([](SliderControl& w, V& v) { w.setValue(number(v)); })},
    };
    return all;
}

// Kinds whose pictures are loaded in one call.
void loadParts(Widget& widget, const Value& v) {
    // A missing member gives an empty path. Each path is checked before the load call is made, so
    // one missing picture leaves the whole set unloaded. For digits, the added "0" makes an empty
    // "first" fall back to '0' and changes nothing for a longer one, as just the first character
    // is taken.
    auto file = [&v](const char* member) { return v.isMember(member) ? picture(v[member]) : ""; };
    if (auto* w = dynamic_cast<Switch*>(&widget))
        w->loadTextures(file("mask"), file("file"), file("off"), file("thumb"));
    else if (auto* s = dynamic_cast<SliderControl*>(&widget))
        s->loadTextures(file("file"), file("progress"), file("thumb"), file("pressed"));
    else if (auto* d = dynamic_cast<DigitText*>(&widget))
        d->setStrip(file("file"), v.isMember("cell") ? size(v["cell"]) : Size{},
                    v.isMember("first") ? (words(v["first"]) + "0")[0] : '0');
}

// These sets have to name exactly the members that loadParts reads for the kind. One left out
// would be offered to members() and could be logged as unknown; one too many would hide a mistake
// in the layout.
const std::set<std::string> kPartsOfSwitch{"mask", "file", "off", "thumb"};
const std::set<std::string> kPartsOfSlider{"file", "progress", "thumb", "pressed"};
const std::set<std::string> kPartsOfDigits{"file", "cell", "first"};

// parts stays null for kinds whose members are all handled by members(). Otherwise build calls
// loadParts and keeps the named members away from the table.
struct Kind {
    Widget* (*create)();
    const std::set<std::string>* parts = nullptr;
};

template <class T>
Widget* make() {
    // The wrapper gives the factories one signature: T::create returns its own type and may be
    // overloaded, so its address wouldn't fit the pointer in Kind.
    return T::create();
}

const std::map<std::string, Kind>& kinds() {
    // A new kind needs an entry here, and its own members need entries in members() or in
    // loadParts.
    static const std::map<std::string, Kind> all{
        {"panel", {make<Panel>}},
        {"picture", {make<Picture>}},
        {"button", {make<Button>}},
        {"text", {make<Text>}},
        {"input", {make<TextBox>}},
        {"check", {make<CheckBox>}},
        {"switch", {make<Switch>, &kPartsOfSwitch}},
        {"bar", {make<LoadingBar>}},
        {"slider", {make<SliderControl>, &kPartsOfSlider}},
        {"scroll", {make<ScrollView>}},
        {"list", {make<ListView>}},
        {"page", {make<PageView>}},
        {"digits", {make<DigitText>, &kPartsOfDigits}},
    };
    return all;
}

// --- files

/// The first member of each object is its kind and may be called as a later one is ("text"), and the parser
/// forgets the order: so the first one gets a mark. Lines stay as they are.
std::string markKinds(const std::string& json) {
    // {"text": "Lab", "text": "Hi"} becomes {"@text": "Lab", "text": "Hi"}. Without the mark the
    // two keys would be duplicates, which the parser is told to refuse.
    std::string marked;
    bool quoted = false, first = false;
    for (size_t i = 0; i < json.size(); ++i) {
        char c = json[i];
        marked += c;
        if (quoted) {
            // The character after a backslash is copied unseen, so an escaped quote doesn't end
            // the string.
            if (c == '\\' && i + 1 < json.size())
                marked += json[++i];
            else if (c == '"')
                quoted = false;
        } else if (c == '"') {
            quoted = true;
            // The mark goes behind the opening quote and so becomes part of the key. Clearing the
            // flag keeps the object's values and later keys as they are.
            if (first) marked += '@';
            first = false;
        } else if (c == '{') {
            first = true;
        }
    }
    return marked;
}

class LayoutFile {
public:
    // The marked text is kept along with the tree, because the parser's offsets count in it and
    // complain needs it to find lines.
    LayoutFile(std::string path, const std::string& json) : mPath(std::move(path)), mJson(markKinds(json)) {}

    bool parse() {
        Json::CharReaderBuilder builder;
        // Text after the root object is an error, and so is a member given twice, of which one
        // would otherwise be lost silently.
        builder["failIfExtra"] = true;
        builder["rejectDupKeys"] = true;
        std::string errors;
        std::unique_ptr<Json::CharReader> reader(builder.newCharReader());
        if (reader->parse(mJson.data(), mJson.data() + mJson.size(), &mRoot, &errors)) return true;
        // "* Line 3, Column 7\n  Missing ',' ..."
        for (char& c : errors)
            if (c == '\n') c = ' ';
        logError("layout", "%s: %s", mPath.c_str(), errors.c_str());
        return false;
    }

    Panel* build() const {
        Widget* root = build(mRoot);
        auto* panel = dynamic_cast<Panel*>(root);
        // When root is null, build has already logged why, so only a widget of the wrong kind is
        // reported here.
        if (root && !panel) complain(mRoot, "holds no panel");
        return panel;
    }

private:
    void complain(const Value& at, const std::string& what) const {
        auto end =
            mJson.begin() + std::min<ptrdiff_t>(at.getOffsetStart(), static_cast<ptrdiff_t>(mJson.size()));
        auto line = 1 + std::count(mJson.begin(), end, '\n');
        logError("layout", "%s:%d: %s", mPath.c_str(), static_cast<int>(line), what.c_str());
    }

    Widget* build(const Value& v) const {
        // Stays empty for a value that isn't an object or has no marked key, which is then
        // reported as "wants a widget".
        std::string kindName;
        if (v.isObject())
            for (auto& member : v.getMemberNames())
                if (member[0] == '@') kindName = member.substr(1);
        auto kind = kinds().find(kindName);
        if (kind == kinds().end()) {
            complain(v, kindName.empty() ? "wants a widget" : "there is no kind \"" + kindName + "\"");
            // Children are built further down, so everything below an unknown kind is dropped with
            // it, while its siblings are still built.
            return nullptr;
        }
        const Value& name = v["@" + kindName];
        Widget* widget = kind->second.create();
        widget->setName(name.isString() ? name.asString() : "");
        std::string called = kindName + " " + widget->getName();

        // Collects the members that are dealt with. It keeps later table entries from applying a
        // member again, and what is missing from it at the end is logged as unknown.
        std::set<std::string> known{"@" + kindName, "children"};
        if (kind->second.parts) {
            known.insert(kind->second.parts->begin(), kind->second.parts->end());
            // Runs before the table, so that "text" of digits finds its cell size and an explicit
            // "size" comes after the pictures. A fault is logged with the line of the widget.
            attempt(v, called, [&] { loadParts(*widget, v); });
        }
        for (auto& member : members()) {
            if (!v.isMember(member.name) || known.count(member.name)) continue;
            const Value& value = v[member.name];
            // Stays true when the setter throws: the member does belong to this kind, and its
            // fault is logged once, not a second time as unknown.
            bool fits = true;
            attempt(value, called + ": " + member.name, [&] { fits = member.set(*widget, value); });
            if (fits) known.insert(member.name);
        }
        for (auto& member : v.getMemberNames())
            if (!known.count(member)) complain(v[member], called + " has no \"" + member + "\"");
        // Without "children" this is a null value and the loop does nothing. The z order is passed
        // on because ListView::addChild writes its argument into the item, which would otherwise
        // lose its own "z".
        for (auto& child : v["children"])
            if (Widget* built = build(child)) widget->addChild(built, built->getZOrder());
        return widget;
    }

    template <class F>
    void attempt(const Value& at, const std::string& called, F function) const {
        // Only a Fault is caught; other exceptions pass through to the caller of load.
        try {
            function();
        } catch (const Fault& fault) {
            complain(at, called + " " + fault.what);
        }
    }

    std::string mPath;
    std::string mJson;
    Value mRoot;
};

// Parsed files by path. Only files that parsed get in, so a failed one is read and logged again at
// the next load.
std::map<std::string, std::unique_ptr<LayoutFile>> gFiles;

}  // namespace

Panel* LayoutReader::load(const std::string& path) {
    auto found = gFiles.find(path);
    if (found == gFiles.end()) {
        auto json = Files::read(path);
        if (!json) {
            logError("layout", "there is no %s", path.c_str());
            return nullptr;
        }
        auto file = std::make_unique<LayoutFile>(path, *json);
        if (!file->parse()) return nullptr;
        found = gFiles.emplace(path, std::move(file)).first;
    }
    // Builds anew even for a kept file, so faults in its members are logged at each load.
    return found->second->build();
}

Panel* LayoutReader::need(const std::string& path) {
    Panel* root = load(path);
    return root ? root : Panel::create();
}

void LayoutReader::destroyInstance() {
    // The next load of a path reads it through Files again, so a changed file takes effect.
    gFiles.clear();
}

}  // namespace engine
