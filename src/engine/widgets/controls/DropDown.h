#pragma once

#include "engine/widgets/controls/Button.h"

class Text;

// One choice out of a list that unfolds over everything else.
class DropDown : public Control {
public:
    DropDown() { selectOnPress = true; }

    int Index() const { return _index; }
    void SetIndex(int index);  // kept within the options; raises `onChanged` when it differs
    void SetIndexSilently(int index);
    std::string ChosenText() const;  // empty without options

    const std::vector<std::string>& Options() const { return _options; }
    void AddOption(std::string option);

    bool IsOpen() const { return list && list->IsActiveSelf(); }
    void Open();
    void Close();

    void OnClick(const PointerEvent& event) override;
    void OnDeselect() override;
    void OnKeys() override;

    Ref<Text> caption;
    Ref<Object> list;  // below this object, inactive
    Ref<Button> row;   // an inactive pattern in the list with a text below it, and perhaps a "Mark" for the chosen one
    SceneEvent<int> onChanged;

    static void Describe(Class<DropDown>& table);

protected:
    void OnCreated() override;

private:
    void AddRow(int index);
    void ShowChoice();

    std::vector<std::string> _options;
    int _index = 0;
    std::vector<Ref<Object>> _rows;
};
