#include "ui/CutsceneBackground.h"

#include "engine/data/Class.h"

template class Registered<CutsceneBackground>;

void CutsceneBackground::Describe(Class<CutsceneBackground>& table) {
    table.Base<MenuBackground>();
    table.Field<&CutsceneBackground::cutscenes>();
}

void CutsceneBackground::Init(ContentType sourceContent) {
    MenuBackground::Init(sourceContent);
    _cutsceneID = 0;
}
