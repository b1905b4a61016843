"""The twelve bills. Each draws its scenery, and its subject apart, whose outline is left on a sheet that has bleached."""

from math import cos, pi, sin

from cast import stand
from press import CORAL, CREAM, DUSK, FOAM, LEAF, MIST, PLUM, RUST, SAND, SEA, SKIN, SUN, TEAL, WOOD

BUTTER, PALE, ROSE = '#FFF0CF', '#E8F2EE', '#FDEADF'  # papers
LEGS = ['shadow', 'skirt', *(f'{part}_{side}' for part in ('thigh', 'shin', 'foot') for side in ('near', 'far'))]
ALL = [SEA, TEAL, CREAM, SAND, CORAL, SUN, SKIN, PLUM]


class Bill:
    paper, frame = CREAM, TEAL
    inks, dark = ALL, SEA
    arch = 0  # how round the upper corners of the picture are

    def scenery(self, pen):
        """Behind the subject."""

    def subject(self, pen):
        """What the bill is about. It yields wherever the next thing lies in front of the last."""

    def front(self, pen):
        """Before the subject."""


class OpenDoor(Bill):
    """The key was in the door, and Fisher has waited outside since January."""
    frame, paper = CORAL, ROSE

    def scenery(self, pen):
        pen.rect(0, 0, 420, 500, MIST)
        for row in range(12):
            pen.line(f'M0 {150 + row * 26}H420', '#6FA3A4', 3)
        pen.rect(0, 452, 420, 50, FOAM)
        pen.path('M0 452q40 -14 90 -4t110 -4t110 2t110 -2V470H0Z', CREAM)
        # The window, with the one light in town.
        pen.rect(40, 190, 116, 128, CREAM, 6, edge=True)
        pen.rect(50, 200, 96, 108, SUN, 2, edge=True)
        pen.path('M52 306L118 202H144V240L102 306Z', '#FCD98B')
        pen.line('M98 200V308M50 252H146', CREAM, 6)
        # An awning in stripes.
        for stripe in range(8):
            x = 4 + stripe * 52
            pen.path(f'M{x} 40H{x + 52}V128a26 20 0 0 1 -52 0Z', CREAM if stripe % 2 else CORAL, edge=True)
        pen.path('M0 20H420V58Q380 72 330 62T220 66T120 60T0 66Z', CREAM, edge=True)

    def subject(self, pen):
        pen.path('M196 466V216a82 76 0 0 1 164 0V466Z', CREAM, edge=True)
        pen.path('M212 466V220a66 62 0 0 1 132 0V466Z', CORAL, edge=True)
        pen.path('M328 466V200Q344 214 344 232V466Z', RUST)
        pen.dot(278, 226, 34, CREAM, edge=True)
        pen.dot(278, 226, 25, SUN, edge=True)
        pen.line('M278 202V250M254 226H302', CREAM, 5)
        pen.rect(236, 384, 84, 58, CORAL, 4, edge=True)
        yield
        self.key(pen)
        yield
        with pen.at(112, 466, scale=1.42):
            stand(pen, 'FisherS', 'ambient', pose={'head.rotation': 5, 'eyes.x': 3})
        yield

    @staticmethod
    def key(pen):
        pen.dot(244, 338, 15, SUN, edge=True)
        pen.dot(244, 338, 4, SEA)
        with pen.at(244, 338, turn=14):
            pen.path('M-5 0H5V30H-5Z', SUN, edge=True)
            pen.dot(0, 48, 22, SUN, edge=True)
            pen.dot(0, 48, 10, CORAL, edge=True)
        for ray in range(7):
            with pen.at(244, 336, turn=round((ray - 3) * 39 - 20)):
                pen.line('M0 -27V-42', SUN, 5)

    def front(self, pen):
        for x, y, size in ((30, 150, 5), (172, 168, 4), (178, 300, 5), (30, 350, 4), (384, 176, 5), (384, 300, 4), (186, 410, 4),
                           (380, 410, 5), (24, 260, 4), (170, 236, 3)):
            pen.dot(x, y, size, CREAM)
        pen.path('M84 208Q112 190 142 208Q126 214 112 210T84 208Z', CREAM)


class Rent(Bill):
    """Skipper moves in, and pays with a bottle."""
    inks = [*ALL, MIST]
    frame, arch, paper = TEAL, 130, BUTTER

    def scenery(self, pen):
        pen.rect(0, 0, 420, 500, SUN)
        pen.rays(210, 250, 14, '#FBD27E')
        pen.dot(210, 236, 150, CORAL)
        pen.waves(392, TEAL, 60, 12)
        pen.waves(424, SEA, 60, 12, shift=-30)

    def subject(self, pen):
        pen.path('M148 500L156 420H252L262 500Z', WOOD, edge=True)
        pen.rect(144, 402, 120, 26, SAND, 10, edge=True)
        pen.line('M160 448H250M158 466H254', SAND, 7)
        yield
        with pen.at(200, 404, scale=1.2):
            stand(pen, 'ActingSkipper', 'bottle', at=0, pose={'head.rotation': -4})
        yield


class Inspection(Bill):
    """Harbour Master Quill has the plans of the café. One gull is not on them."""
    frame, paper = SEA, PALE

    def scenery(self, pen):
        pen.rect(0, 0, 420, 500, '#2A6E8C')
        for step in range(0, 420, 26):
            pen.line(f'M{step + 8} 0V500M0 {step * 1.2 + 8:.0f}H420', '#3D80A0', 2)
        white, thin = '#DDF0F2', 3
        pen.line('M56 452V214a64 58 0 0 1 128 0V452ZM72 452V220a48 44 0 0 1 96 0V452M72 330H168', white, thin)
        pen.line('M56 132V110M184 132V110M56 121H184M66 114L56 121L66 128M174 114L184 121L174 128', white, thin)
        pen.line('M26 160V452M18 160H34M18 452H34M19 170L26 160L33 170M19 442L26 452L33 442', white, thin)
        pen.line('M318 300H388Q386 352 364 362H342Q320 352 318 300ZM388 312q24 0 12 26q-8 8 -16 6M306 372H400', white, thin)
        pen.line('M318 268V284M388 268V284M318 276H388M327 270L318 276L327 282M379 270L388 276L379 282', white, thin)
        pen.line('M296 130L346 92L396 130V186H296ZM316 186V150H340V186M356 146H380V166H356Z', white, thin)
        pen.line('M0 452H420', white, 4)

    def subject(self, pen):
        with pen.at(222, 478, scale=1.5):
            stand(pen, 'QuillS', 'measure', at=1.2)
        yield
        with pen.at(218, 140, scale=.4):
            stand(pen, 'ActingSkipper', 'perch')
        yield

    def front(self, pen):
        pen.line('M276 62q22 -20 40 2M306 70L318 66L316 53', CORAL, 5)


class FirstLamp(Bill):
    """The first lamp on the quay."""
    frame, arch = SUN, 0

    def scenery(self, pen):
        pen.rect(0, 0, 420, 500, SEA)
        pen.dot(210, 150, 235, '#2A4060')
        pen.dot(210, 150, 172, '#4C4C6C')
        pen.dot(210, 150, 112, '#9A6A62')
        pen.dot(210, 150, 70, '#F0C060')
        for x, y, size in ((50, 60, 9), (356, 52, 11), (94, 120, 5), (330, 130, 6), (38, 190, 6), (384, 200, 5), (140, 38, 5)):
            pen.star(x, y, size, CREAM)
        for x, width, top, ridge in ((-10, 96, 300, 250), (80, 70, 322, 282), (276, 70, 316, 270), (340, 100, 296, 244)):
            pen.poly([(x, 470), (x, top), (x + width / 2, ridge), (x + width, top), (x + width, 470)], '#10263A')
        pen.rect(374, 326, 24, 32, SUN, 3)
        pen.line('M386 326V358M374 342H398', '#10263A', 3)
        pen.rect(0, 418, 420, 90, PLUM)
        pen.oval(210, 436, 190, 26, '#B97B5E')
        pen.oval(210, 434, 120, 15, '#E2A860')

    def subject(self, pen):
        lamp(pen, 210, 438, 1)
        yield
        for x, figure, at, scale in ((78, 'OdoN', .5, 1.06), (322, 'MaraN', .45, 1.06), (150, 'PiaN', .55, .98)):
            with pen.at(x, 478, scale=scale):
                stand(pen, figure, 'cheer', at=at)
        yield


def lamp(pen, x, foot, scale):
    with pen.at(x, foot, scale=scale):
        pen.path('M-9 0L-6 -230H6L9 0Z', TEAL, edge=True)
        pen.path('M-24 6Q-22 -22 -12 -40H12Q22 -22 24 6Z', TEAL, edge=True)
        pen.rect(-14, -150, 28, 12, SUN, 5, edge=True)
        pen.line('M-36 -218H36', SEA, 11)
        pen.line('M-36 -218H36', TEAL, 5)
        pen.path('M-22 -234H22L34 -310H-34Z', CREAM, edge=True)
        pen.path('M-13 -238H13L20 -306H-20Z', SUN)
        pen.path('M0 -252Q-13 -270 0 -296Q13 -270 0 -252Z', CREAM)
        pen.path('M-42 -308Q-30 -342 0 -350Q30 -342 42 -308Z', TEAL, edge=True)
        pen.dot(0, -356, 8, SUN, edge=True)


class ColdTea(Bill):
    """The keeper's desk: she only popped out with the small lantern."""
    frame, arch, paper = SEA, 0, PALE

    def scenery(self, pen):
        pen.rect(0, 0, 420, 500, '#5F8F98')
        for board in range(0, 420, 52):
            pen.line(f'M{board} 0V400', '#4F7D88', 3)

    def subject(self, pen):
        # The window: far out, the skerry, and on it one small light.
        pen.rect(118, 36, 250, 236, SAND, 8, edge=True)
        pen.rect(134, 52, 218, 204, SEA, 3, edge=True)
        pen.path('M136 170q18 10 36 0t36 0t36 0t36 0t36 0t36 0V254H136Z', TEAL)
        pen.path('M136 206q18 10 36 0t36 0t36 0t36 0t36 0t36 0V254H136Z', '#2F8088')
        pen.path('M244 186Q258 160 280 166T318 186Z', PLUM)
        pen.dot(282, 152, 22, '#6F7A56')
        pen.dot(282, 152, 10, SUN)
        pen.line('M282 166V154', CREAM, 3)
        for x, y in ((160, 80), (210, 100), (330, 84), (300, 112)):
            pen.star(x, y, 6, CREAM)
        pen.line('M243 52V256M134 140H352', SAND, 9)
        yield
        # A hook, and on the wall the place where the lantern hung.
        pen.path('M50 150H82L90 212H42Z', '#86AEB2')
        pen.path('M48 150Q66 118 84 150Z', '#86AEB2')
        pen.line('M66 84V108q0 10 -10 8', SEA, 8)
        # The desk, with the log that stops in the middle of a word, and a cup that has stopped steaming.
        pen.rect(-10, 372, 440, 140, WOOD, edge=True)
        pen.rect(-10, 372, 440, 22, '#C6A079', edge=True)
        yield
        for group in range(9):  # puffins
            x = 50 + group % 5 * 66 + group // 5 * 33
            y = 420 + group // 5 * 34
            pen.line(f'M{x} {y}v20m9 -20v20m9 -20v20m9 -20v20M{x - 5} {y + 16}L{x + 33} {y + 4}', SAND, 4)
        pen.path('M206 372L222 318Q258 300 296 322Q336 300 374 318L398 372Z', PLUM, edge=True)
        pen.path('M218 362L230 316Q262 302 296 322Q332 302 366 316L386 362Q338 350 300 366Q262 350 218 362Z', CREAM, edge=True)
        pen.line('M298 322L300 364', SEA, 3)
        pen.line('M240 326Q264 318 284 328M236 340Q262 330 286 342M312 328Q332 318 342 321', TEAL, 4)
        yield
        pen.oval(112, 388, 82, 15, CREAM, edge=True)
        pen.path('M52 286H160Q162 350 136 380H78Q50 350 52 286Z', CREAM, edge=True)
        pen.path('M136 290H158Q160 348 134 378H118Q142 340 136 290Z', SAND)
        pen.line('M160 302q38 -2 30 32q-8 22 -42 20', SEA, 17)
        pen.line('M160 302q38 -2 30 32q-8 22 -42 20', CREAM, 10)
        pen.oval(106, 286, 54, 12, CORAL, edge=True)
        pen.line('M64 330q10 10 20 0t20 0t20 0t20 0', TEAL, 5)
        yield


class Confidence(Bill):
    """In the steam bath everybody tells Pia one thing."""
    frame, arch, paper = CORAL, 90, ROSE

    def scenery(self, pen):
        pen.rect(0, 0, 420, 500, TEAL)
        pen.rays(210, 330, 16, '#2D8189')

    def subject(self, pen):
        steam = [((-52, -84, 24), (-22, -98, 26), (12, -92, 28), (46, -82, 24), (-30, -60, 34), (18, -58, 38))]
        for x, y, figure, facing in ((128, 330, 'QuillE', 1), (292, 326, 'BeaE', -1), (68, 462, 'OdoE', 1), (352, 462, 'TamE', -1)):
            pen.lines.append(f'<g transform="translate({x} {y}) scale({1.12 * facing} 1.12)">')
            stand(pen, figure, 'whisper', at=.7, pose={'torso.rotation': -4}, without=LEGS)
            pen.puffs(steam[0], CREAM, edge=True)
            pen.lines.append('</g>')
            yield
        pen.puffs([(10, 452, 46), (70, 470, 50), (132, 462, 42), (288, 462, 42), (350, 470, 50), (410, 452, 46)], CREAM, edge=True)
        yield
        with pen.at(210, 492, scale=1.34):
            stand(pen, 'PiaS', 'ambient', wear={'eyes': 'eyes_wide', 'brows': 'brows_worry', 'mouth': 'mouth_annoyed'},
                  pose={'uarm_r.rotation': 104, 'farm_r.rotation': 98, 'uarm_l.rotation': -104, 'farm_l.rotation': -98})
        yield


class ToldTheGull(Bill):
    """Tam keeps his promise, by telling it to the gull. Loudly."""
    frame, arch = SEA, 0

    def scenery(self, pen):
        pen.rect(0, 0, 420, 500, CORAL)
        pen.rays(168, 226, 18, SUN, turn=.1)
        pen.waves(392, TEAL, 56, 11)
        pen.rect(0, 436, 420, 70, WOOD)
        for x in range(-10, 420, 62):
            pen.line(f'M{x} 438L{x - 14} 500', SEA, 3)
        pen.line('M0 437H420', SEA, 4)

    def subject(self, pen):
        with pen.at(104, 470, scale=1.62):
            stand(pen, 'TamE', 'talk', at=.5, wear={'mouth': 'mouth_talk', 'eyes': 'eyes_shut', 'brows': 'brows_angry'},
                  pose={'head.rotation': -8, 'uarm_far.rotation': -60, 'farm_far.rotation': -70,
                        'uarm_near.rotation': -58, 'farm_near.rotation': -78})
        yield
        pen.rect(286, 330, 64, 150, WOOD, 6, edge=True)
        pen.rect(280, 322, 76, 22, SAND, 8, edge=True)
        yield
        pen.lines.append('<g transform="translate(320 324) scale(-.66 .66)">')
        stand(pen, 'ActingSkipper', 'perch', pose={'body.rotation': -14, 'head.rotation': -8, 'cap.y': -22, 'cap.rotation': -18,
                                                   'scarf_end.rotation': 20, 'wing.rotation': 40})
        pen.lines.append('</g>')
        yield


class TableForEleven(Bill):
    """Eleven crabs in the cellar. They were not attacking, they were queuing."""
    frame, arch, paper = PLUM, 130, BUTTER
    QUEUE = [(106, 196, .36), (164, 186, .38), (222, 190, .41), (280, 206, .45), (322, 240, .5), (286, 278, .55), (222, 284, .59),
             (152, 290, .64), (86, 324, .72), (92, 392, .84), (182, 440, .96)]

    def scenery(self, pen):
        pen.rect(0, 0, 420, 500, SEA)
        pen.dot(210, 74, 150, '#2B4A5E')
        pen.dot(210, 74, 84, '#6B6A5E')
        for x in (46, 118, 302, 374):
            pen.rect(x - 32, 62, 64, 96, PLUM, 16, edge='#0F2438')
            pen.line(f'M{x - 30} 86H{x + 30}M{x - 30} 134H{x + 30}', WOOD, 6)
            pen.dot(x, 110, 5, SUN)
        pen.line('M210 0V44', '#0F2438', 4)
        with pen.at(210, 104, scale=1.25):
            lantern(pen)
        pen.path('M-10 152H430V510H-10Z', '#3C7C84')
        pen.path('M60 196Q210 150 320 206Q390 262 290 292T110 326Q10 400 130 446T330 460', '#3C7C84')
        pen.line('M84 206Q210 164 306 212Q376 262 280 290T110 326Q30 396 150 446T340 470', '#6FA8A4', 52)

    def subject(self, pen):
        for x, y, scale in self.QUEUE:
            with pen.at(x, y, scale=scale):
                stand(pen, 'Crab', 'ambient')
            yield
        pen.path('M262 510L270 444H376L384 510Z', WOOD, edge=True)
        pen.oval(323, 440, 70, 13, CREAM, edge=True)
        pen.path('M278 432Q274 382 323 380T368 432Q323 445 278 432Z', '#E9A850', edge=True)
        pen.path('M292 402Q302 388 322 387Q312 395 304 406Z', CREAM)
        for x, y in ((318, 408), (340, 402), (304, 421), (350, 420), (328, 425)):
            pen.oval(x, y, 4.6, 3.8, PLUM)
        yield


class ReturnedTwice(Bill):
    """Pia writes back. The bottle returns twice."""
    frame, arch, paper = TEAL, 0, PALE

    def scenery(self, pen):
        pen.rect(0, 0, 420, 500, SAND)
        pen.dot(302, 116, 62, CORAL)
        for y in (84, 104, 124, 144):
            pen.line(f'M{230 + (y - 84) / 2} {y}H{380 - (y - 84) / 3}', SAND, 4)
        pen.waves(330, MIST, 60, 12)

    def subject(self, pen):
        # One great wave, which has had enough of it.
        pen.path('M430 500V250C400 190 330 150 262 168C206 184 176 226 190 262C196 240 222 226 246 236C282 252 274 306 236 344'
                 'C190 390 110 392 -10 380V500Z', TEAL, edge=True)
        pen.path('M430 500V330C400 260 350 216 300 214C326 246 322 312 276 362C222 420 120 428 -10 412V500Z', '#2F8C93')
        pen.path('M430 500V420C380 340 352 330 330 326C318 388 240 450 -10 446V500Z', SEA)
        pen.puffs([(190, 262, 11), (178, 244, 13), (184, 222, 15), (200, 202, 15), (220, 186, 15), (244, 176, 15), (270, 172, 13),
                   (206, 244, 9), (224, 238, 8)], CREAM, edge=True)
        yield
        with pen.at(262, 150, scale=1.5, turn=-62):
            bottle(pen)
        yield
        with pen.at(88, 476, scale=1.24):
            stand(pen, 'PiaE', 'start', at=.35, pose={'uarm_far.rotation': -40, 'uarm_near.rotation': -30})
        yield

    def front(self, pen):
        for step in range(40):  # out, and back, and out, and back
            way = step / 39
            turn = (way * 2.35 - .1) * 2 * pi
            pen.dot(74 + 128 * way - 40 * sin(turn), 158 - 74 * way + 40 * cos(turn), 3.6, SEA)
        pen.path('M-10 470H150Q176 474 176 500H-10Z', WOOD, edge=True)


def bottle(pen):
    pen.path('M-14 -6Q-14 -18 -6 -24V-38H6V-24Q14 -18 14 -6V34Q14 40 8 40H-8Q-14 40 -14 34Z', FOAM, edge=True)
    pen.rect(-7, -48, 14, 13, WOOD, 3, edge=True)
    pen.rect(-8, -2, 16, 30, CREAM, 2, edge=True)
    pen.line('M-3 6H4M-3 13H4M-3 20H2', CORAL, 2.6)


class ElevenBoats(Bill):
    """A new bandstand, from what is left of the boats."""
    frame, arch = LEAF, 130
    PLANKS = [CORAL, CREAM, TEAL, SUN, PLUM, FOAM, LEAF, RUST, SAND, MIST, DUSK]

    def scenery(self, pen):
        pen.rect(0, 0, 420, 500, FOAM)
        pen.rays(210, 240, 18, CREAM)
        pen.path('M-10 400Q100 352 210 372T430 388V500H-10Z', LEAF)
        pen.path('M-10 440Q160 404 430 432V500H-10Z', '#588C4C')

    def subject(self, pen):
        # The roof is a whole hull, keel up.
        for x in (86, 158, 262, 334):
            pen.rect(x - 8, 196, 16, 176, CREAM, 3, edge=True)
            pen.line(f'M{x - 5} 230L{x + 5} 244M{x - 5} 270L{x + 5} 284M{x - 5} 310L{x + 5} 324', CORAL, 5)
        with pen.at(15, 14, scale=.93):
            pen.line('M268 84V32', SEA, 6)
            pen.path('M271 34Q292 26 320 40Q296 48 271 58Z', SUN, edge=True)
            pen.path('M60 112L52 66H74L88 108Z', WOOD, edge=True)  # the rudder
            pen.path('M30 200L56 116Q210 72 346 104Q392 118 402 196Q216 224 30 200Z', CORAL, edge=True)
            pen.path('M37 178L46 150Q216 160 390 142Q398 158 400 176Q216 200 37 178Z', CREAM, edge=True)
            pen.line('M52 134Q214 124 376 126M34 190Q216 213 401 187', RUST, 4)
            pen.path('M50 118L52 104Q210 60 350 92Q362 96 366 110Q210 76 50 118Z', WOOD, edge=True)
            for x in (96, 146, 196, 246, 296, 346):
                pen.dot(x, 167, 4, SEA)
        yield
        # Eleven boats gave a plank each.
        pen.path('M42 366H378L390 450H30Z', SEA, edge=True)
        for plank, color in enumerate(self.PLANKS):
            top, bottom = 42 + plank * 336 / 11, 32 + plank * 356 / 11
            pen.poly([(top, 368), (top + 336 / 11, 368), (bottom + 356 / 11, 448), (bottom, 448)], color, edge=True)
        pen.rect(34, 354, 352, 18, SAND, 6, edge=True)
        yield
        for x, figure, animation, at in ((122, 'TamS', 'ambient', 0), (298, 'MaraS', 'cheer', .5), (210, 'OdoS', 'laugh', .5)):
            with pen.at(x, 356, scale=.66):
                stand(pen, figure, animation, at=at)
        yield

    def front(self, pen):
        for x, y in ((42, 258), (372, 240), (52, 308), (366, 300)):
            pen.line(f'M{x} {y}V{y - 28}q12 2 14 12', SEA, 4.5)
            pen.oval(x - 5, y, 8, 6, SEA)


class HarbourOpen(Bill):
    """Every lamp on the quay, lit at once. Six miles out, somebody goes to find her oars."""
    frame, arch, paper = SUN, 0, BUTTER

    def scenery(self, pen):
        pen.rect(0, 0, 420, 500, SEA)
        pen.dot(210, 200, 230, '#2A3D5E')
        pen.dot(210, 200, 160, '#59486A')
        pen.dot(210, 204, 96, '#A5606A')
        for x, y, size in ((44, 52, 9), (110, 34, 6), (180, 64, 5), (262, 40, 8), (330, 72, 6), (384, 40, 10),
                           (72, 98, 5), (360, 118, 5)):
            pen.star(x, y, size, CREAM)

    def subject(self, pen):
        town = [(-6, 60, 176, 142, TEAL), (50, 52, 158, 122, CORAL), (98, 44, 182, 150, PLUM), (138, 62, 140, 98, SAND),
                (196, 40, 176, 148, TEAL), (232, 56, 156, 120, CORAL), (284, 46, 180, 148, SAND), (326, 54, 150, 112, PLUM),
                (376, 56, 174, 138, TEAL)]
        for x, width, top, ridge, color in town:
            pen.rect(x, top, width, 246 - top, color, edge=True)
            pen.poly([(x - 5, top), (x + width / 2, ridge), (x + width + 5, top)], SEA, edge=True)
            for wx in (x + width * .3, x + width * .7):
                for wy in range(top + 14, 226, 26):
                    pen.rect(wx - 6, wy, 12, 14, SUN, 2)
        yield
        pen.rect(-10, 244, 440, 18, WOOD, edge=True)
        for x in range(18, 420, 48):
            pen.dot(x, 224, 17, '#E9A24E', opacity=.55)
            pen.line(f'M{x} 250V228', SEA, 5)
            pen.dot(x, 223, 8, CREAM, edge=True)
        pen.rect(-10, 262, 440, 250, TEAL)
        for x in range(18, 420, 48):
            for step, y in enumerate(range(276, 400, 17)):
                reach = 17 - step * 1.6
                pen.line(f'M{x - reach + 4 * sin(step * 2 + x)} {y}h{2 * reach}', SUN, 5)
        pen.waves(404, SEA, 56, 11, shift=-10)
        yield
        # She rows with her back to where she goes, so she has it all before her eyes only when she turns.
        with pen.at(196, 446, scale=1.28):
            stand(pen, 'WrenBoat', 'row', at=.2, pose={'head.rotation': -6})
        yield
        with pen.at(288, 404, scale=1.3):
            lantern(pen)
        yield
        pen.path('M84 404Q100 424 130 424H282Q322 420 340 396Q338 456 292 472H136Q96 462 84 404Z', CORAL, edge=True)
        pen.path('M84 404Q100 424 130 424H282Q322 420 340 396L339 412Q318 434 284 438H130Q98 436 86 418Z', CREAM, edge=True)
        yield

    def front(self, pen):
        pen.waves(462, '#10263A', 56, 11, shift=-34)


def lantern(pen):
    pen.dot(0, -20, 44, SUN, opacity=.28)
    pen.line('M-11 -40Q0 -62 11 -40', SEA, 4)
    pen.path('M-15 -38H15L10 -48H-10Z', TEAL, edge=True)
    pen.rect(-12, -38, 24, 32, CREAM, 3, edge=True)
    pen.path('M0 -10Q-9 -20 0 -33Q9 -20 0 -10Z', SUN)
    pen.rect(-16, -8, 32, 9, TEAL, 3, edge=True)


class LighthouseAnswers(Bill):
    """Far out, the old lighthouse answers."""
    frame, arch = CORAL, 130

    def scenery(self, pen):
        pen.rect(0, 0, 420, 500, SEA)
        pen.poly([(210, 118), (-60, 10), (-60, 200)], '#F3CE7A')
        pen.poly([(210, 118), (480, 10), (480, 200)], '#F3CE7A')
        pen.poly([(210, 118), (-60, 60), (-60, 150)], CREAM)
        pen.poly([(210, 118), (480, 60), (480, 150)], CREAM)
        for x, y, size in ((84, 250, 7), (344, 256, 8), (126, 220, 5), (300, 214, 5), (60, 300, 5), (372, 306, 5)):
            pen.star(x, y, size, CREAM)
        pen.waves(352, TEAL, 56, 11)

    def subject(self, pen):
        pen.path('M70 384Q110 334 170 340H256Q320 336 356 384Z', PLUM, edge=True)
        pen.path('M168 346L182 158H238L252 346Z', CREAM, edge=True)
        for top, bottom in ((196, 234), (272, 310)):
            pen.poly([(182 - (top - 158) * .075, top), (238 + (top - 158) * .075, top), (238 + (bottom - 158) * .075, bottom),
                      (182 - (bottom - 158) * .075, bottom)], CORAL, edge=True)
        pen.path('M198 346V326a12 12 0 0 1 24 0V346Z', SEA)
        pen.dot(210, 254, 8, SUN, edge=True)
        pen.rect(170, 146, 80, 14, TEAL, 4, edge=True)
        pen.rect(186, 92, 48, 54, SUN, 4, edge=True)
        pen.dot(210, 118, 15, CREAM)
        pen.line('M198 92V146M222 92V146', SEA, 3)
        pen.path('M178 94Q186 60 210 54Q234 60 242 94Z', CORAL, edge=True)
        pen.dot(210, 48, 7, SUN, edge=True)
        yield
        for x, figure, at, scale in ((58, 'OdoN', .5, .84), (126, 'PiaN', .42, .78), (294, 'MaraN', .5, .84), (364, 'TamN', .56, .84)):
            with pen.at(x, 482, scale=scale):
                stand(pen, figure, 'cheer', at=at)
        with pen.at(210, 482, scale=.84):
            stand(pen, 'QuillN', 'ambient')
        yield

    def front(self, pen):
        pen.path('M-10 470H430V510H-10Z', WOOD, edge=True)


BILLS = {'open_door': OpenDoor, 'rent': Rent, 'inspection': Inspection, 'first_lamp': FirstLamp, 'cold_tea': ColdTea,
         'confidence': Confidence, 'told_the_gull': ToldTheGull, 'table_for_eleven': TableForEleven,
         'returned_twice': ReturnedTwice, 'eleven_boats': ElevenBoats, 'harbour_open': HarbourOpen,
         'lighthouse_answers': LighthouseAnswers}
