#!/usr/bin/python3
"""Photographs every scene of the story for the gallery, into content/resources/SceneMiniatures.

    tools/pictures/miniatures.py GAME                  every scene that has a script
    tools/pictures/miniatures.py GAME 1_3_Intro ...    only those named

The game plays a copy of the script in which nobody speaks, and which stops at one line. Needs ImageMagick.
"""

import json
import re
import subprocess
import sys
import tempfile
from pathlib import Path

ROOT = Path(__file__).resolve().parents[2]
RESOURCES = ROOT / "content" / "resources"
SCREEN = (2560, 1080)  # so wide that the buttons in its corners are far from the stage
MINIATURE = (480, 300)
CUE = "Hold still"
LEFT_OUT = {"VIDEO", "MINIGAME", "QTE", "POPUP", "AWARD"}  # the script would wait for a player

# At which of its spoken lines a scene is caught, counting from 1; the others at the middle one.
LINES = {"0_2_Intro": 11, "1_1_Outro": 5, "1_2_Intro": 4, "1_4_Outro": 1, "1_5_Outro": 1, "1_6_Outro": 5,
         "2_6_Outro": 2, "3_4_Intro": 3, "3_6_Intro": 1, "4_1_Intro": 5, "4_1_Outro": 1, "4_2_Intro": 3, "4_2_Outro": 7,
         "4_3_Intro": 2, "4_3_Outro": 4}


def read_sheet(path):
    text = re.sub(r"(?m)^\s*//.*$|(?<=[\],])\s*//[^\"\n]*$", "", (RESOURCES / "GameSheets" / f"{path}.json").read_text())
    names, *rows = json.loads(re.sub(r",\s*([\]}])", r"\1", text))["values"]
    return [dict(zip(names, row)) for row in rows]


def spoken(rows):
    return [index for index, row in enumerate(rows) if "DIALOGUE" in row["#event"]]


def scenes():
    """The name of each miniature, and the worksheet of its script."""
    for level in read_sheet("main/Levels"):
        for part in ["Intro", "Outro"]:
            sheet = f"{level['#storyDocument']}/{part} {level['#level'].split('_')[1]}"
            if (RESOURCES / "GameSheets" / f"{sheet}.json").exists() and spoken(read_sheet(sheet)):
                yield f"{level['#level']}_{part}", sheet


def actor_of(row):
    return row["#actor"].split("(")[0]


def tableau(rows, stop):
    """The script up to a line, without words, films and minigames; then the speaker goes on gesturing."""
    silent = [{**row, "#event": row["#event"].replace("DIALOGUE", "ACT"), "#text": "", "#textModifier": ""}
              for row in rows[:stop + 1] if row["#event"].strip(".") not in LEFT_OUT]
    silent[-1]["#event"] = silent[-1]["#event"].removesuffix("...")
    pose = {"#event": "ACT", "#actor": rows[stop]["#actor"], "#arg": rows[stop]["#arg"], "#duration": "60"}
    script = silent + [{"#event": "TEXT", "#text": CUE}, {"#event": "TEXT", "#delay": "1.5"}, pose]
    names = ["#event", "#actor", "#arg", "#place", "#delay", "#duration", "#text", "#textModifier", "#cond"]
    return {"values": [names] + [[row.get(name, "") for name in names] for row in script]}


def cut_out(tree, speaker, listener):
    """The part of the screen around the speaker, and the listener too where that one stands near."""
    def box(actor):
        found = re.findall(rf"(?m)^\s*{actor}  (-?\d+) (-?\d+) (\d+)x(\d+)", tree)
        return max(([int(number) for number in each] for each in found), key=lambda b: b[3], default=None)

    left, top, wide, high = box(speaker)
    height = min(max(high * 2, 520), 720)
    width = height * MINIATURE[0] // MINIATURE[1]
    x, y = left + wide // 2, top + high // 2
    if (other := box(listener)) and abs(other[0] - left) < width * 0.65 and abs(other[1] - top) < height * 0.4:
        x, y = (x + other[0] + other[2] // 2) // 2, (y + other[1] + other[3] // 2) // 2
    left = min(max(x - width // 2, 320), SCREEN[0] - 320 - width)
    top = min(max(y - height * 56 // 100, 0), SCREEN[1] - height)
    return f"{width}x{height}+{left}+{top}"


def write_json(path, value):
    path.parent.mkdir(parents=True)
    path.write_text(json.dumps(value))


def photograph(game, name, sheet, folder):
    place, number, part = name.split("_")
    rows = read_sheet(sheet)
    lines = spoken(rows)
    line = LINES.get(name, len(lines) // 2 + 1) - 1
    speaker = actor_of(rows[lines[line]])
    others = [actor_of(rows[index]) for index in sorted(lines, key=lambda index: abs(index - lines[line]))]
    listener = next((actor for actor in others if actor != speaker), speaker)

    write_json(folder / "resources" / "GameSheets" / f"{sheet}.json", tableau(rows, lines[line]))
    drive = [f"size {SCREEN[0]} {SCREEN[1]}", "until IngameMenu", *(["wait 1", "key O"] if part == "Outro" else []),
             f'see "{CUE}" 120', "wait 2", "shot scene.png", "tree"]
    played = subprocess.run([game, "--debug", "--scene", f"{place}_{number}", "--content", "tests/content/taught", "--content", folder,
                             "--drive", "-", "--shots", folder],
                            input="\n".join(drive) + "\n", text=True, capture_output=True, cwd=ROOT)
    if played.returncode != 0 or "error: " in played.stderr:
        sys.exit(f"{name} could not be played:\n{played.stderr}")
    subprocess.run(["convert", folder / "scene.png", "-crop", cut_out(played.stdout, speaker, listener), "-resize",
                    "{}x{}!".format(*MINIATURE), "-strip", "-quality", "80", RESOURCES / "SceneMiniatures" / f"{name}.jpg"],
                   check=True)


def main():
    if len(sys.argv) < 2:
        sys.exit(__doc__)
    game, wanted = Path(sys.argv[1]).resolve(), sys.argv[2:]
    for name, sheet in scenes():
        if not wanted or name in wanted:
            with tempfile.TemporaryDirectory() as folder:
                photograph(game, name, sheet, Path(folder))


if __name__ == "__main__":
    main()
