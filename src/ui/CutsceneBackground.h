#pragma once

#include <vector>

#include "ui/MenuBackground.h"

// The background of the cutscene contents.
class CutsceneBackground : public MenuBackground {
public:
    void Init(ContentType sourceContent) override;
    void PlayCutscene() {}
    int CutsceneID() const { return _cutsceneID; }

    std::vector<Ref<Object>> cutscenes;

    static void Describe(Class<CutsceneBackground>& table);

private:
    int _cutsceneID = 0;
};
