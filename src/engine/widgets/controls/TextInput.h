#pragma once

#include <string>
#include <string_view>

#include "engine/scene/SceneEvent.h"
#include "engine/widgets/controls/Control.h"

class Text;

// One line that the player types.
class TextInput : public Control, public DragHandler {
public:
    TextInput() { selectOnPress = true; }

    const std::string& GetText() const { return _text; }
    void SetText(std::string text);  // cut to the limit; raises `onChanged` when it differs
    void SetTextSilently(std::string text);

    bool IsEditing() const { return _editing; }
    void BeginEditing();  // selects the control too
    void EndEditing();
    void MoveCaretToEnd();
    void SelectAll();

    void OnPointerDown(const PointerEvent& event) override;
    bool WantsDragAlong(int axis) const override { return axis == 0; }
    void OnDrag(const PointerEvent& event) override;
    void OnSelect() override;
    void OnDeselect() override;
    void OnKeys() override;
    void Refresh(const Surroundings& surroundings) override;

    Ref<Text> label;          // shows what is typed; on a child
    Ref<Object> placeholder;  // active while there is nothing
    int maxLength = 0;        // in characters; 0: any
    Color caretColor = Color::Hex(0x17344a);
    Color selectionColor = Color::Hex(0x1f6f78, .3f);

    SceneEvent<std::string> onChanged;
    SceneEvent<std::string> onEndEdit;  // on Return and when the focus goes
    SceneEvent<std::string> onSubmit;   // on Return, after `onEndEdit`

    static void Describe(Class<TextInput>& table);

protected:
    void OnCreated() override;

private:
    void HandleMovingKeys();
    void HandleEditingKeys();
    void HandleShortcuts();
    void Insert(std::string_view typed);
    void Erase(size_t towards);
    void MoveCaret(size_t offset);  // and drops the selection, unless shift is held
    size_t SelectionStart() const { return std::min(_caret, _anchor); }
    size_t SelectionEnd() const { return std::max(_caret, _anchor); }

    size_t OffsetAt(const PointerEvent& event) const;
    void ShowText();
    void ShowMarks();

    // Offsets count bytes, and lie between characters.
    std::string _text;
    std::string _composition;  // what the input method has not handed over yet
    size_t _caret = 0;
    size_t _anchor = 0;  // the other end of the selection
    size_t _firstShown = 0;
    float _shownWidth = 0;
    bool _editing = false;
    double _blinkStart = 0;
};
