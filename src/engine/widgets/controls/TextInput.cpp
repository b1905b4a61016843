#include "engine/widgets/controls/TextInput.h"

#include "engine/base/Time.h"
#include "engine/data/Class.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/text/Utf8.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/TextMarks.h"

template class Registered<TextInput>;

namespace {

constexpr float CARET_WIDTH = 3;
constexpr double BLINK_SECONDS = 1.1;
constexpr size_t MOST_SHOWN = 1024;  // bytes; more than any field is wide, so that a huge paste is not measured

// At most so many characters, well formed and without control characters.
std::string OneLine(std::string_view text, size_t most) {
    std::string line;
    for (size_t offset = 0; offset < text.size() && most > 0;) {
        const char32_t character = Utf8::Read(text, offset);
        if (character < ' ' || character == 0x7f) continue;
        Utf8::Append(line, character);
        --most;
    }
    return line;
}

size_t StartOfCharacter(std::string_view text, size_t offset) {
    offset = std::min(offset, text.size());
    while (offset > 0 && offset < text.size() && (text[offset] & 0xc0) == 0x80) --offset;
    return offset;
}

size_t WordBefore(std::string_view text, size_t offset) {
    const size_t letter = text.substr(0, offset).find_last_not_of(' ');
    return letter == text.npos ? 0 : text.rfind(' ', letter) + 1;
}

size_t WordAfter(std::string_view text, size_t offset) {
    return std::min(text.find_first_not_of(' ', text.find(' ', offset)), text.size());
}

size_t StepBack(std::string_view text, size_t offset) {
    return Input::IsControlHeld() ? WordBefore(text, offset) : Utf8::Previous(text, offset);
}

size_t StepOn(std::string_view text, size_t offset) {
    return Input::IsControlHeld() ? WordAfter(text, offset) : Utf8::Next(text, offset);
}

float WidthIn(const Text& label, std::string_view text) {
    return TextLayout(std::string(text), label.Format()).Size().x;
}

}  // namespace

void TextInput::Describe(Class<TextInput>& table) {
    table.Base<Control>();
    table.Field("text", &TextInput::_text);
    table.Field<&TextInput::label>();
    table.Field<&TextInput::placeholder>();
    table.Field<&TextInput::maxLength>();
    table.Field<&TextInput::caretColor>();
    table.Field<&TextInput::selectionColor>();
    table.Field<&TextInput::onChanged>();
    table.Field<&TextInput::onEndEdit>();
    table.Field<&TextInput::onSubmit>();
    table.Operation("SetText", &TextInput::SetText);
    table.Operation("BeginEditing", &TextInput::BeginEditing);
}

void TextInput::SetText(std::string text) {
    const std::string before = _text;
    SetTextSilently(std::move(text));
    if (_text != before) onChanged.Raise(_text);
}

void TextInput::SetTextSilently(std::string text) {
    text = OneLine(text, maxLength > 0 ? maxLength : text.size());
    if (text != _text) _caret = _anchor = text.size();
    _text = std::move(text);
    ShowText();
}

void TextInput::BeginEditing() {
    // By the flags, since whatever shows this field may ask before it has had its own enabled call.
    if (_editing || !IsEnabled() || !object->IsActiveInHierarchy() || !IsInteractable()) return;
    _editing = true;
    Select();
    if (!_editing) return;
    Input::StartTyping(Canvas::ScreenRect(*object));
    MoveCaretToEnd();
}

void TextInput::EndEditing() {
    if (!std::exchange(_editing, false)) return;
    Input::StopTyping();
    _composition.clear();
    _anchor = _caret;
    ShowText();
    onEndEdit.Raise(_text);
}

void TextInput::MoveCaretToEnd() {
    MoveCaret(_text.size());
    _anchor = _caret;
}

void TextInput::SelectAll() {
    MoveCaret(_text.size());
    _anchor = 0;
}

void TextInput::OnPointerDown(const PointerEvent& event) {
    const size_t offset = OffsetAt(event);
    Control::OnPointerDown(event);
    BeginEditing();
    if (_editing) event.clickCount > 1 ? SelectAll() : MoveCaret(StartOfCharacter(_text, offset));
}

void TextInput::OnDrag(const PointerEvent& event) {
    if (!_editing || !label) return;
    const size_t offset = OffsetAt(event);
    const float x = event.LocalIn(*label->object).x;
    const Rect box = label->object->LocalRect();
    _caret = x < box.min.x ? Utf8::Previous(_text, offset) : x > box.max.x ? Utf8::Next(_text, offset) : offset;
    ShowText();
}

void TextInput::OnSelect() {
    Control::OnSelect();
    BeginEditing();
}

void TextInput::OnDeselect() {
    Control::OnDeselect();
    EndEditing();
}

void TextInput::OnKeys() {
    if (!_editing) return;
    const Canvas* const canvas = Canvas::Of(*object);
    if (!IsInteractable() || !canvas || !canvas->IsShown()) return EndEditing();

    // While the input method composes, the keys are its own; so is the one that ends the composition.
    const bool composed = !_composition.empty() || !Input::Composition().empty();
    if (!composed) {
        HandleMovingKeys();
        HandleShortcuts();
        HandleEditingKeys();
    }
    if (!_editing) return;
    if (std::exchange(_composition, Input::Composition()) != _composition) ShowText();
    if (!Input::TypedText().empty()) Insert(Input::TypedText());
}

void TextInput::Refresh(const Surroundings& surroundings) {
    Control::Refresh(surroundings);
    if (!label) return;
    if (label->object->Size().x != _shownWidth) ShowText();
    if (_editing) Input::StartTyping(Canvas::ScreenRect(*object));
    ShowMarks();
}

void TextInput::OnCreated() {
    Control::OnCreated();
    if (label) {
        label->wrap = label->colorTags = false;
        if (!label->object->Get<TextMarks>()) label->object->Add<TextMarks>();
    }
    SetTextSilently(_text);
}

void TextInput::HandleMovingKeys() {
    const bool dropsSelection = _caret != _anchor && !Input::IsShiftHeld();
    if (Input::Struck(Key::Left)) MoveCaret(dropsSelection ? SelectionStart() : StepBack(_text, _caret));
    if (Input::Struck(Key::Right)) MoveCaret(dropsSelection ? SelectionEnd() : StepOn(_text, _caret));
    if (Input::Struck(Key::Home)) MoveCaret(0);
    if (Input::Struck(Key::End)) MoveCaret(_text.size());
}

void TextInput::HandleEditingKeys() {
    if (Input::Struck(Key::Backspace)) Erase(StepBack(_text, _caret));
    if (Input::Struck(Key::Delete)) Erase(StepOn(_text, _caret));
    if (Input::Keyboard(Key::Escape).wentDown) EndEditing();
    if (!Input::Keyboard(Key::Return).wentDown && !Input::Keyboard(Key::KeypadEnter).wentDown) return;
    EndEditing();
    onSubmit.Raise(_text);
}

void TextInput::HandleShortcuts() {
    if (!Input::IsControlHeld()) return;
    if (Input::Struck(Key::A)) SelectAll();
    if (Input::Struck(Key::V)) Insert(Device::Clipboard());
    if (_caret == _anchor || !(Input::Struck(Key::C) || Input::Struck(Key::X))) return;
    Device::SetClipboard(_text.substr(SelectionStart(), SelectionEnd() - SelectionStart()));
    if (Input::Struck(Key::X)) Insert({});
}

// In place of the selection. At the limit it is the new characters that are dropped.
void TextInput::Insert(std::string_view typed) {
    const std::string before = _text;
    const size_t at = SelectionStart();
    _text.erase(at, SelectionEnd() - at);
    const size_t room = maxLength > 0 ? std::max<ptrdiff_t>(0, maxLength - Utf8::Length(_text)) : typed.size();
    const std::string added = OneLine(typed, room);
    _text.insert(at, added);
    MoveCaret(_anchor = at + added.size());
    if (_text != before) onChanged.Raise(_text);
}

void TextInput::Erase(size_t towards) {
    if (_caret == _anchor) _anchor = towards;
    Insert({});
}

void TextInput::MoveCaret(size_t offset) {
    _caret = offset;
    if (!Input::IsShiftHeld()) _anchor = offset;
    _blinkStart = Time::RealNow();
    ShowText();
}

size_t TextInput::OffsetAt(const PointerEvent& event) const {
    if (!label) return _text.size();
    const size_t shown = label->ShownLayout().OffsetAt(event.LocalIn(*label->object), label->object->LocalRect());
    return StartOfCharacter(_text, _firstShown + shown);
}

// The label gets as much of the line as fits, with the caret within it.
void TextInput::ShowText() {
    if (placeholder) placeholder->SetActive(_text.empty() && _composition.empty());
    if (!label) return;
    _shownWidth = label->object->Size().x;
    const std::string line = std::string(_text).insert(_caret, _composition);
    const size_t caret = _editing ? _caret + _composition.size() : 0;
    const auto fits = [&](size_t begin, size_t end) {
        return end - begin <= MOST_SHOWN && WidthIn(*label, line.substr(begin, end - begin)) <= _shownWidth;
    };
    size_t begin = caret, end = caret;
    while (begin > _firstShown && fits(Utf8::Previous(line, begin), end)) begin = Utf8::Previous(line, begin);
    while (end < line.size() && fits(begin, Utf8::Next(line, end))) end = Utf8::Next(line, end);
    while (begin > 0 && end == line.size() && fits(Utf8::Previous(line, begin), end))
        begin = Utf8::Previous(line, begin);
    _firstShown = begin;
    label->SetText(line.substr(begin, end - begin));
}

void TextInput::ShowMarks() {
    auto* const overlay = label->object->Get<TextMarks>();
    if (!overlay) return;
    overlay->marks.clear();
    if (!_editing) return;
    const auto span = [&](size_t begin, size_t end) {
        const auto caretAt = [&](size_t offset) {
            const size_t shown = std::clamp(offset, _firstShown, _firstShown + label->GetText().size()) - _firstShown;
            return label->ShownLayout().Caret(shown, label->object->LocalRect());
        };
        return Rect{caretAt(begin).min, caretAt(end).max};
    };
    const size_t caret = _caret + _composition.size();
    if (!_composition.empty()) {
        Rect underline = span(_caret, caret);
        underline.max.y = underline.min.y + CARET_WIDTH;
        overlay->marks.push_back({underline, caretColor});
    } else if (_caret != _anchor) {
        overlay->marks.push_back({span(SelectionStart(), SelectionEnd()), selectionColor});
    }
    if (std::fmod(Time::RealNow() - _blinkStart, BLINK_SECONDS) > BLINK_SECONDS / 2) return;
    const Rect line = span(caret, caret);
    overlay->marks.push_back({Rect::Around(line.Center(), {CARET_WIDTH, line.Height()}), caretColor});
}
