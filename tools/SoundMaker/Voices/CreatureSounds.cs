/*
 * Turns a table of voices into idle, attack, hurt and death recipes, and adds villager talk and
 * the sounds of feet, wings and fins. A Kind holds a function that takes a random source and a
 * Mood. Most kinds come from Spoken, Again, Whistled or Turns, which bend a Throat or Whistle to
 * the mood and, for repeated calls, string them together in Row. A few have functions of their
 * own. The work happens when a recipe runs; building the table only stores the functions.
 */
namespace Tamberlyn.SoundMaker;

/// <summary>The voices of animals and monsters. Each kind is one call, from which its hurt, fighting and dying sounds follow.</summary>
static class CreatureSounds
{
    /// <summary>One kind of voice: how it calls, given how long, how high and how rough the moment asks for.</summary>
    sealed record Kind(string Name, Func<SeededRandom, Mood, Signal> Call, double Loudness = -24);

    /// <summary>
    /// Length and Pitch are factors, Rough is added to the throat's own, and Fall is the share of
    /// pitch lost by the end. A Length below 1 also marks a short outcry, on which Row, In and the
    /// villager's voice branch.
    /// </summary>
    readonly record struct Mood(double Length, double Pitch, double Rough, double Fall);

    /// <summary>
    /// Only Hurt and Angry lie below 1 in Length, so only they take the short branches. Dying runs
    /// slightly long and loses 45 % of its pitch.
    /// </summary>
    static readonly Mood Calm = new(1, 1, 0, 0), Hurt = new(0.5, 1.25, 0.15, 0.1), Angry = new(0.7, 0.95, 0.3, 0), Dying = new(1.1, 0.95, 0.1, 0.45);

    /// <summary>
    /// Has to stand above Kinds: static fields are set in the order of the text, and the with
    /// expressions there would fail on a null Beast.
    /// </summary>
    static readonly Throat Beast = new() { Formants = [420, 900, 2100] };

    static readonly Kind[] Kinds =
    [
        // Farm and field
        Spoken("Cow", Beast with { Seconds = 1.15, Pitch = [118, 150, 158, 120], Mouth = [0.55, 0.9, 1.2, 0.8], Formants = [430, 850, 2100], Rough = 0.12, Breath = 0.08 }),
        Spoken("Sheep", Beast with { Seconds = 0.75, Pitch = [300, 320, 285], Formants = [720, 1450, 2700], Flutter = 0.9, FlutterRate = 9, Breath = 0.1 }),
        Again("Pig", 3, 0.17, Beast with { Seconds = 0.15, Pitch = [120, 100], Formants = [480, 1150, 2300], Rough = 0.85, Breath = 0.45, Attack = 0.3 }),
        Spoken("Horse", Beast with { Seconds = 1.2, Pitch = [520, 900, 820, 560, 330], Formants = [900, 1700, 3000], Flutter = 0.7, FlutterRate = 12, Breath = 0.22, Rough = 0.2, Attack = 0.3 }),
        Turns("Donkey", 0.42, Beast with { Seconds = 0.36, Pitch = [500, 560], Formants = [900, 1700, 2900], Rough = 0.45, Breath = 0.3 }, Beast with { Seconds = 0.42, Pitch = [210, 180], Formants = [600, 1100, 2300], Rough = 0.5 }),
        Spoken("Deer", Beast with { Seconds = 0.55, Pitch = [260, 330, 250], Formants = [700, 1300, 2500], Rough = 0.25, Breath = 0.2 }),
        Spoken("Moose", Beast with { Seconds = 1.2, Pitch = [140, 190, 175, 120], Mouth = [0.7, 1.1, 0.8], Formants = [520, 1000, 2200], Rough = 0.3, Breath = 0.15 }),
        Spoken("Camel", Beast with { Seconds = 1.1, Pitch = [150, 128, 140, 105], Mouth = [0.8, 1.1, 0.7], Formants = [480, 1050, 2200], Rough = 0.65, Breath = 0.15 }),
        Again("Hare", 2, 0.13, Beast with { Seconds = 0.1, Pitch = [1000, 1250, 900], Formants = [1500, 2600, 4000], Breath = 0.25 }, -29),

        // Hunters and heavy beasts
        Spoken("Cat", Beast with { Seconds = 0.62, Pitch = [480, 690, 640, 430], Mouth = [0.6, 1.25, 1.3, 0.7], Formants = [850, 1700, 3100], Rough = 0.06 }, -26),
        Again("Dog", 2, 0.3, Beast with { Seconds = 0.15, Pitch = [290, 410, 240], Mouth = [0.8, 1.3, 0.8], Formants = [700, 1350, 2600], Rough = 0.35, Breath = 0.2, Attack = 0.2 }),
        Spoken("Wolf", Beast with { Seconds = 1.9, Pitch = [270, 430, 520, 500, 470, 330], Mouth = [0.6, 0.8, 0.9, 0.7], Formants = [520, 1000, 2400], Breath = 0.12, Rough = 0.03 }),
        Again("Fox", 3, 0.22, Beast with { Seconds = 0.13, Pitch = [620, 840, 560], Formants = [1000, 1900, 3200], Rough = 0.4, Breath = 0.25 }),
        Spoken("Bear", Beast with { Seconds = 1.1, Pitch = [92, 78, 84, 60], Mouth = [0.7, 1.15, 0.8], Formants = [380, 820, 1900], Rough = 0.85, Breath = 0.2 }),
        Spoken("BigCat", Beast with { Seconds = 1.25, Pitch = [105, 140, 118, 72], Mouth = [0.7, 1.35, 1.1, 0.7], Formants = [480, 950, 2200], Rough = 0.75, Breath = 0.3 }),
        Again("Ape", 4, 0.2, Beast with { Seconds = 0.17, Pitch = [230, 320], Formants = [420, 850, 2300], Breath = 0.3, Rough = 0.1 }),
        Spoken("Elephant", Beast with { Seconds = 1.15, Pitch = [330, 520, 560, 540, 380], Formants = [800, 1500, 2600], Rough = 0.5, Breath = 0.15, Attack = 0.3 }, -22),
        Spoken("Rhino", Beast with { Seconds = 0.8, Pitch = [88, 70], Formants = [330, 760, 1700], Rough = 0.8, Breath = 0.5 }),

        // Crawlers
        Spoken("Snake", Beast with { Seconds = 0.9, Breath = 1, Formants = [3400, 5200, 7000], Attack = 0.35 }, -30),
        Spoken("Lizard", Beast with { Seconds = 0.5, Pitch = [95, 80], Breath = 0.85, Rough = 0.8, Formants = [1100, 2400, 4000] }, -29),
        new("Spider", Chitter, -28),

        // In the air
        Again("Chicken", 4, 0.17, Beast with { Seconds = 0.09, Pitch = [430, 560, 380], Formants = [950, 1900, 3300], Rough = 0.25, Breath = 0.15 }, -27),
        Again("Crow", 2, 0.38, Beast with { Seconds = 0.3, Pitch = [430, 480, 400], Formants = [1200, 2000, 3400], Rough = 0.75, Breath = 0.2, Attack = 0.15 }),
        Again("Parrot", 2, 0.32, Beast with { Seconds = 0.24, Pitch = [900, 1250, 800], Formants = [1600, 2800, 4200], Rough = 0.45, Breath = 0.15 }),
        Whistled("Eagle", 3, 0.24, new() { Seconds = 0.22, Pitch = [2900, 2500, 1900], Trill = 0.02, Edge = 0.25 }, -26),
        Whistled("Owl", 3, 0.42, new() { Seconds = 0.34, Pitch = [350, 385, 365], Trill = 0.008, TrillRate = 8, Edge = 0.1 }, -26),
        Whistled("Bat", 5, 0.07, new() { Seconds = 0.045, Pitch = [7200, 5200, 4300], Edge = 0.02 }, -32),

        // In the water
        Whistled("Dolphin", 2, 0.4, new() { Seconds = 0.36, Pitch = [2400, 4600, 3300, 5200], Trill = 0.03, TrillRate = 18 }, -28),
        Whistled("Whale", 1, 0, new() { Seconds = 2.2, Pitch = [150, 240, 330, 210, 130], Trill = 0.01, TrillRate = 5, Edge = 0.35 }),
        new("Fish", (random, mood) => PlayerSounds.Splash(random, 0.3 * mood.Length, 6).Mix(PlayerSounds.Bubbles(random, 4, 0.2)).LowPass(2400), -30),

        // Of old and of legend
        Spoken("Dinosaur", Beast with { Seconds = 1.6, Pitch = [85, 125, 110, 55], Mouth = [0.7, 1.4, 1.2, 0.6], Formants = [360, 760, 1700], Rough = 0.9, Breath = 0.25, Attack = 0.3 }, -21),
        Spoken("Raptor", Beast with { Seconds = 0.65, Pitch = [520, 900, 700, 420], Formants = [1000, 1900, 3300], Rough = 0.8, Breath = 0.2, Flutter = 0.4, FlutterRate = 24 }, -23),
        new("Dragon", Dragon, -20),
        new("Unicorn", Unicorn, -25),
        new("Villager", (random, mood) => Speak(random, mood.Length < 1 ? 1 : random.Count(2, 4), 150 * mood.Pitch, mood.Fall), -26),
    ];

    /// <summary>
    /// Each kind yields seven variants under four names. The name becomes part of the recipe's
    /// path, so renaming a kind moves its sounds.
    /// </summary>
    public static IEnumerable<Recipe> All => Kinds.SelectMany(kind => new Recipe[]
    {
        Of(kind, "idle", 3, Calm, 0),
        Of(kind, "attack", 1, Angry, 2),
        Of(kind, "hurt", 2, Hurt, 1),
        Of(kind, "death", 1, Dying, 1),
    }).Concat(
    [
        // Villagers chat in short mumbled phrases.
        new("Creatures/Villager/talk", 8, -26, random => Speak(random, random.Count(3, 6), random.Pitch(125, 215), 0)) { Packed = true },
        new("Creatures/Steps/paw", 3, -34, random => Materials.Cloth.Touch(random, 0.4, 1.3, 0.03).Mix(Materials.Dirt.Touch(random, 0.25, 1.5, 0.03))),
        new("Creatures/Steps/hoof", 4, -31, random => Materials.Wood.Touch(random, 0.4, random.Range(1.5, 1.8), 0.02).Mix(Materials.Dirt.Touch(random, 0.5, 1.1, 0.04))),
        new("Creatures/Steps/heavy", 3, -25, random => Materials.Dirt.Touch(random, 1, 0.5, 0.1).Mix(Sources.Thud(46, 0.3), 0, 1.2)),
        new("Creatures/Steps/crawl", 3, -35, random => Materials.Leaves.Touch(random, 0.3, 1, 0.08)),
        new("Creatures/Steps/wing", 3, -31, random => PlayerSounds.Swing(random, 0.16, 0.6)),
        new("Creatures/Steps/big_wing", 3, -26, random => PlayerSounds.Swing(random, 0.5, 0.3)),
        new("Creatures/Steps/fin", 3, -34, random => PlayerSounds.Splash(random, 0.3, 4).LowPass(1200)),
    ]);

    /// <summary>
    /// The mood's extra is added to the kind's own loudness: a cow at -24 attacks at -22 and is
    /// hurt at -23.
    /// </summary>
    static Recipe Of(Kind kind, string name, int variants, Mood mood, double louder) =>
        new($"Creatures/{kind.Name}/{name}", variants, kind.Loudness + louder, random => Room.Around(kind.Call(random, mood), 0.15, 1.5)) { Packed = true };

    /// <summary>
    /// In is applied inside the function, so one stored throat serves all moods and is itself left
    /// unchanged.
    /// </summary>
    static Kind Spoken(string name, Throat throat, double loudness = -24) => new(name, (random, mood) => In(mood, throat).Call(random), loudness);

    /// <summary>
    /// Row gets a function rather than a finished signal, so each repeat is sung anew and no two
    /// barks need be alike.
    /// </summary>
    static Kind Again(string name, int times, double gap, Throat throat, double loudness = -25) =>
        new(name, (random, mood) => Row(random, mood, times, gap, () => In(mood, throat).Call(random)), loudness);

    /// <summary>
    /// A whistle takes only length and pitch from the mood, not roughness. It shrinks to 70 % at
    /// most, so a hurt bat's 0.045 seconds become 0.0315 and not 0.0225.
    /// </summary>
    static Kind Whistled(string name, int times, double gap, Whistle whistle, double loudness = -25) =>
        new(name, (random, mood) => Row(random, mood, times, gap, () => (whistle with
        {
            Seconds = whistle.Seconds * Math.Max(0.7, mood.Length),
            Pitch = Bend(whistle.Pitch, mood),
        }).Call(random)), loudness);

    /// <summary>Two calls that take turns, in and out.</summary>
    static Kind Turns(string name, double gap, Throat first, Throat second) => new(name, (random, mood) =>
        Row(random, mood, 2, 2 * gap, () => In(mood, first).Call(random).Mix(In(mood, second).Call(random), gap * mood.Length)));

    /// <summary>
    /// The gap runs from start to start, not from end to start, and shrinks to 80 % at most. In a
    /// short mood the halved count rounds up, so 5 calls become 3, 2 become 1, and a single call
    /// stays.
    /// </summary>
    static Signal Row(SeededRandom random, Mood mood, int times, double gap, Func<Signal> call)
    {
        // Pain and rage are short: one or two calls instead of the whole row.
        int count = mood.Length < 1 ? (times + 1) / 2 : times;
        var row = new Signal(0);
        // Each repeat is 0.12 weaker than the one before; the fifth, the most that the table asks
        // for, still has a gain of 0.52.
        for (int i = 0; i < count; i++)
            row.Mix(call(), gap * Math.Max(0.8, mood.Length) * i * random.Range(0.95, 1.12), 1 - 0.12 * i);
        return row;
    }

    /// <summary>
    /// A hurt dog's bark of 0.15 seconds keeps 85 %, or 0.1275. A hurt wolf would howl for 0.95
    /// seconds and is held to 0.9, while a dying cow stretches from 1.15 to 1.265. Roughness stops
    /// at 1, which a raging dinosaur at 0.9 + 0.3 would otherwise pass.
    /// </summary>
    static Throat In(Mood mood, Throat throat) => throat with
    {
        // A bark can't be much shorter than it is, and nobody yelps for long.
        Seconds = throat.Seconds < 0.25 ? throat.Seconds * Math.Max(0.85, mood.Length)
            : mood.Length < 1 ? Math.Min(0.9, throat.Seconds * mood.Length)
            : throat.Seconds * mood.Length,
        Pitch = Bend(throat.Pitch, mood),
        Rough = Math.Min(1, throat.Rough + mood.Rough),
        Attack = mood.Length < 1 ? 0.15 : throat.Attack,
    };

    /// <summary>
    /// Repeats the last pitch once, so that the full fall is reached at the end even with few
    /// points. For a dying rhino, [88, 70] becomes about [83.6, 51.5, 36.6]. An empty array would
    /// throw at pitch[^1].
    /// </summary>
    static double[] Bend(double[] pitch, Mood mood) =>
        pitch.Append(pitch[^1]).Select((hertz, i) => hertz * mood.Pitch * (1 - mood.Fall * i / pitch.Length)).ToArray();

    static Signal Chitter(SeededRandom random, Mood mood)
    {
        var clicks = new Signal(0);
        // Here mood length sets the number of clicks, not their speed: 20 when calm, 10 when hurt,
        // always about 0.024 seconds apart.
        int count = (int)(20 * mood.Length);
        // The gain follows half a sine wave. The + 1 on both sides keeps the first and last click
        // audible: of 20, they have a gain of about 0.15 instead of 0.
        for (int i = 0; i < count; i++)
            clicks.Mix(Sources.Grain(random.Pitch(2300, 3600) * mood.Pitch, 5, 0.012, random), 0.024 * i * random.Range(0.97, 1.03), Math.Sin(Math.PI * (i + 1) / (count + 1)));
        return clicks;
    }

    static Signal Dragon(SeededRandom random, Mood mood)
    {
        Signal roar = In(mood, new Throat
        {
            Seconds = 1.7, Pitch = [90, 150, 135, 70], Mouth = [0.7, 1.4, 1.2, 0.7], Formants = [420, 880, 2000],
            Rough = 0.85, Breath = 0.3, Attack = 0.3,
        }).Call(random);
        // Takes its length from the finished roar, so the fire fits whatever the mood made of it.
        // The cut-off climbs from 500 to 2900 hertz halfway and returns; Min stops the sine from
        // turning negative past the end.
        Signal fire = Sources.Pink(roar.Seconds, random).LowPass(t => 500 + 2400 * Math.Sin(Math.PI * Math.Min(1, t / roar.Seconds))).Swell(0.5);
        return roar.Mix(fire, 0, 0.5).Mix(Sources.Sine(roar.Seconds, 44).Swell(0.4), 0, 0.25);
    }

    static Signal Unicorn(SeededRandom random, Mood mood)
    {
        Signal neigh = In(mood, new Throat
        {
            Seconds = 0.9, Pitch = [620, 980, 900, 640, 420], Formants = [1000, 1900, 3200], Flutter = 0.5, FlutterRate = 11, Breath = 0.25,
        }).Call(random);
        // The chime climbs through notes 15, 19, 22, 27 and 31, one each 0.09 seconds. It ignores
        // the mood, so pain changes the neigh but not the bells.
        for (int i = 0; i < 5; i++)
            neigh.Mix(Mallets.Bell(Mallets.Note(15 + new[] { 0, 4, 7, 12, 16 }[i]), 0.6), 0.09 * i, 0.1);
        return neigh;
    }

    /// <summary>Syllables without words, with a tune that ends low or, in a question, high.</summary>
    static Signal Speak(SeededRandom random, int syllables, double pitch, double fall)
    {
        // Each row is one set of formants. A syllable picks one at random, so the same vowel can
        // come twice in a row.
        double[][] vowels = [[720, 1150, 2500], [480, 1750, 2500], [320, 2150, 2800], [460, 850, 2400], [340, 750, 2300]];
        var phrase = new Signal(0);
        double at = 0;
        // Settled once per phrase, though only the last syllable uses it: its pitch then rises by
        // 35 % instead of sinking by 7 %.
        bool asks = random.Next() < 0.3;
        for (int i = 0; i < syllables; i++)
        {
            // Stops short of 1: four syllables have shares of 0, 0.25, 0.5 and 0.75. A lone
            // syllable has 0, so neither the tune nor the fall lowers it.
            double share = (double)i / syllables;
            // Two slopes multiply. At a share of 0.75 the tune alone stands at 0.96 of the pitch;
            // a dying villager's fall of 0.45 brings it to about 0.64.
            double tune = pitch * (1.08 - 0.16 * share) * (1 - fall * share) * random.Range(0.93, 1.08);
            bool last = i == syllables - 1;
            double length = random.Range(0.1, 0.17) * (last ? 1.5 : 1);
            phrase.Mix(new Throat
            {
                Seconds = length,
                Pitch = [tune, tune * (last && asks ? 1.35 : 0.93)],
                Formants = random.Pick(vowels),
                Mouth = [0.7, 1.05, 0.85],
                Breath = 0.12,
                Rough = 0.08,
                Attack = 0.3,
            }.Call(random), at, random.Range(0.75, 1));
            // Below 1 the next syllable starts before this one has ended, above 1 a tiny pause is
            // left. The length already includes the stretch of a last syllable.
            at += length * random.Range(0.82, 1.05);
        }
        // Filtered once over the whole phrase, which dulls the voice and helps it to stay a
        // mumble.
        return phrase.LowPass(3200);
    }
}
