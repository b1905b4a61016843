#include "engine/widgets/controls/DropDown.h"

#include "engine/data/Class.h"
#include "engine/input/Input.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Text.h"
#include "engine/widgets/controls/ScrollView.h"

template class Registered<DropDown>;

namespace {

constexpr int ABOVE_EVERYTHING = 30000;

}  // namespace

void DropDown::Describe(Class<DropDown>& table) {
    table.Base<Control>();
    table.Field("options", &DropDown::_options);
    table.Field("index", &DropDown::_index);
    table.Field<&DropDown::caption>();
    table.Field<&DropDown::list>();
    table.Field<&DropDown::row>();
    table.Field<&DropDown::onChanged>();
    table.Operation("SetIndex", &DropDown::SetIndex);
}

void DropDown::SetIndex(int index) {
    const int before = _index;
    SetIndexSilently(index);
    if (_index != before) onChanged.Raise(_index);
}

void DropDown::SetIndexSilently(int index) {
    _index = std::max(0, std::min<int>(index, std::ssize(_options) - 1));
    ShowChoice();
}

std::string DropDown::ChosenText() const {
    return _index >= 0 && _index < std::ssize(_options) ? _options[_index] : "";
}

void DropDown::AddOption(std::string option) {
    Close();
    _options.push_back(std::move(option));
    ShowChoice();
}

void DropDown::Open() {
    if (!list || !row || _options.empty() || IsOpen()) return;
    Select();
    if (!list->Get<Canvas>()) {
        auto* const canvas = list->Add<Canvas>();
        canvas->ownOrder = true;
        canvas->sortingOrder = ABOVE_EVERYTHING;
    }
    for (int index = 0; index < std::ssize(_options); ++index) AddRow(index);
    list->SetActive(true);
    ShowChoice();
}

void DropDown::Close() {
    if (list) list->SetActive(false);
    for (Object* copy : std::exchange(_rows, {}))
        if (copy) copy->Destroy();
}

void DropDown::OnClick(const PointerEvent& event) {
    if (!IsInteractable() || (event.target && event.target->IsWithin(list))) return;
    IsOpen() ? Close() : Open();
}

void DropDown::OnDeselect() {
    Control::OnDeselect();
    Close();
}

void DropDown::OnKeys() {
    if (!IsOpen()) return;
    if (Input::Struck(Key::Down)) SetIndex(_index + 1);
    if (Input::Struck(Key::Up)) SetIndex(_index - 1);
    if (Input::Keyboard(Key::Return).wentDown || Input::Keyboard(Key::Escape).wentDown) Close();
}

void DropDown::OnCreated() {
    Control::OnCreated();
    SetIndexSilently(_index);
}

void DropDown::AddRow(int index) {
    Button* const copy = CopyOf(*row, row->object->Parent());
    copy->object->name = Concat(row->object->name, index + 1);
    if (auto* text = copy->object->FindBelow<Text>(Reach::Everything)) text->SetText(_options[index]);
    copy->onClick.Subscribe(this, [this, index] {
        Close();
        SetIndex(index);
    });
    copy->object->SetActive(true);
    _rows.push_back(copy->object);
}

void DropDown::ShowChoice() {
    if (caption) caption->SetText(ChosenText());
    for (int index = 0; index < std::ssize(_rows); ++index) {
        if (!_rows[index]) continue;
        if (Object* mark = _rows[index]->FindDescendant("Mark")) mark->SetActive(index == _index);
        if (auto* view = list->FindBelow<ScrollView>(); view && index == _index) view->CenterOn(*_rows[index]);
    }
}
