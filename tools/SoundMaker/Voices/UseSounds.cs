/*
 * Layers creaks, clicks, scrapes and material touches into the sounds of things being used. Many
 * recipes start with a motion, a Hinge or a Drag, and mix in the contact that ends it at a fixed
 * offset. Hinge gets its creak from Throat, which also makes the player's voice, here run rougher.
 * Row is the shared sequencer: it asks a function for the sound of each step and sets the steps at
 * even distances. Click also serves the blinker of the vehicles.
 */
namespace Tamberlyn.SoundMaker;

/// <summary>Doors, switches, stations and machines when somebody uses them.</summary>
static class UseSounds
{
    /// <summary>
    /// Offsets are tied to lengths by hand: the door creaks for 0.34 s and its latch falls at 0.3
    /// s, so a longer hinge needs a later latch. Gain acts only on what comes before it in a chain:
    /// in the furnace the metal is halved, while the roar mixed in afterwards keeps its own gain of
    /// 1.2.
    /// </summary>
    public static readonly Recipe[] All =
    [
        new("Use/door", 4, -25, random => Hinge(random, 0.34, 1).Mix(Latch(random, 1), 0.3)),
        new("Use/hatch", 3, -25, random => Hinge(random, 0.2, 1.2).Mix(Materials.Wood.Touch(random, 0.9, 0.85, 0.03), 0.2)),
        new("Use/gate_wood", 3, -25, random => Hinge(random, 0.42, 0.8).Mix(Latch(random, 0.8), 0.4)),
        new("Use/gate_stone", 3, -24, random => Drag(random, 0.5).Mix(Materials.Stone.Touch(random, 1, 0.7, 0.06), 0.46)),
        new("Use/gate_metal", 3, -25, random => Hinge(random, 0.4, 1.5).Mix(Materials.Metal.Touch(random, 0.8, 0.9, 0.03), 0.36, 0.7)),
        new("Use/chest", 3, -26, random => Latch(random, 1.3).Gain(0.6).Mix(Hinge(random, 0.26, 0.95), 0.06).Mix(Materials.Wood.Touch(random, 0.7, 0.8, 0.03), 0.33)),
        new("Use/bed", 2, -28, random => Materials.Cloth.Touch(random, 0.8, 0.9, 0.2).Mix(Materials.Cloth.Touch(random, 0.5, 1, 0.2), 0.16).Mix(Hinge(random, 0.2, 0.7), 0.1, 0.25)),
        new("Use/chair", 2, -29, random => Materials.Wood.Touch(random, 0.5, 1, 0.04).Mix(Materials.Cloth.Touch(random, 0.5, 1, 0.1), 0.05).Mix(Hinge(random, 0.16, 0.9), 0.08, 0.3)),
        new("Use/lever", 2, -27, random => Click(random, 0.8).Mix(Hinge(random, 0.09, 1.6), 0.02, 0.4).Mix(Click(random, 0.65), 0.1)),
        new("Use/button", 2, -28, random => Click(random, 1.2).Mix(Click(random, 1.5), 0.09, 0.6)),
        new("Use/pressure_plate", 2, -27, random => Materials.Stone.Touch(random, 0.6, 0.8, 0.04).Mix(Click(random, 0.9), 0.05)),
        new("Use/trip_wire", 2, -27, random => Twang(random, 330, 0.35)),
        new("Use/lamp", 2, -30, random => Click(random, 1.9)),
        new("Use/workbench", 2, -26, random => Row(3, 0.13, i => Materials.Wood.Touch(random, 0.8 - 0.1 * i, 1.2 + 0.1 * i, 0.03))),
        new("Use/anvil", 2, -25, random => Row(2, 0.22, i => Materials.Metal.Touch(random, 1 - 0.25 * i, 1.7, 0.03))),
        new("Use/furnace", 2, -26, random => Materials.Metal.Touch(random, 0.6, 0.8, 0.03).Gain(0.5).Mix(Sources.Pink(0.7, random).LowPass(t => 300 + 900 * t).Swell(0.3), 0.05, 1.2)),
        new("Use/grinder", 2, -26, random => Drag(random, 0.6).Mix(Row(5, 0.11, _ => Click(random, 0.7)), 0, 0.5)),
        new("Use/alchemy_table", 2, -27, random => PlayerSounds.Bubbles(random, 9, 0.6).Mix(Materials.Glass.Touch(random, 0.35, 0.9, 0.02), 0.05, 0.5)),
        new("Use/enchantment_table", 2, -26, random => Shimmer(random, 9, 0.07)),
        new("Use/bookshelf", 2, -29, random => Row(2, 0.12, _ => Sources.White(0.11, random).BandPass(t => 2200 + 9000 * t, 1).Swell(0.3))),
        new("Use/appliance", 2, -28, random => Click(random, 1.4).Gain(0.5).Mix(Mallets.Marimba(Mallets.Note(random.Pick([10, 15])), 0.25), 0.05)),
        new("Use/tap", 2, -28, random => PlayerSounds.Splash(random, 0.5, 14).HighPass(500).Mix(Row(9, 0.06, _ => PlayerSounds.Bubbles(random, 2, 0.05)), 0.05, 0.5)),
        new("Use/music_station", 1, -25, Tune),
        new("Use/portal", 2, -24, random => Shimmer(random, 14, 0.05).Mix(PlayerSounds.Swing(random, 0.9, 0.5), 0, 0.8).Mix(Sources.Sine(0.9, t => 90 + 150 * t).Swell(0.5), 0, 0.25)),
        new("Use/command_block", 1, -27, random => Row(3, 0.07, i => Mallets.Marimba(Mallets.Note(3 + 5 * i), 0.12))),
        new("Use/bucket_fill", 2, -26, random => PlayerSounds.Splash(random, 0.4, 10).LowPass(2800).Mix(Sources.Sine(0.35, t => 260 + 700 * t).Swell(0.3), 0.1, 0.12)),
        new("Use/bucket_empty", 2, -25, random => PlayerSounds.Splash(random, 0.6, 20)),
        new("Use/till", 2, -27, random => Materials.Dirt.Touch(random, 0.9, 1, 0.16).Mix(Materials.Gravel.Touch(random, 0.4, 1, 0.14), 0.05, 0.4)),
        new("Use/plant", 2, -29, random => Materials.Grass.Touch(random, 0.6, 1, 0.09).Mix(Materials.Dirt.Touch(random, 0.5, 1.1, 0.04), 0.08)),
    ];

    /// <summary>Wood that sticks and slips on its pin: the same motion as a rough voice.</summary>
    public static Signal Hinge(SeededRandom random, double seconds, double pitch) => new Throat
    {
        Seconds = seconds,
        Pitch = [62 * pitch, random.Range(85, 140) * pitch, random.Range(70, 120) * pitch],
        Formants = [560 * pitch, 1240 * pitch, 2300 * pitch],
        Rough = 0.45,
        Breath = 0.06,
        Attack = 0.35,
    }.Call(random).Gain(0.22);

    /// <summary>
    /// Pitch moves wood and catch together, with the wood a tenth lower: 0.8 gives a touch at 0.72
    /// and a click at 0.8.
    /// </summary>
    static Signal Latch(SeededRandom random, double pitch) =>
        Materials.Wood.Touch(random, 0.85, 0.9 * pitch, 0.03).Mix(Click(random, pitch), 0.03, 0.4);

    /// <summary>A small catch that snaps home.</summary>
    public static Signal Click(SeededRandom random, double pitch) => Sources.Strike(
        [new(random.Vary(1150, 0.05) * pitch, 0.03, 0.5), new(random.Vary(2400, 0.05) * pitch, 0.02, 0.35), new(random.Vary(3900, 0.05) * pitch, 0.012, 0.2)])
        .Mix(Sources.Thud(170 * pitch, 0.03), 0, 0.4).Mix(Sources.Grain(3000, 1, 0.006, random), 0, 0.5);

    static Signal Drag(SeededRandom random, double seconds)
    {
        // Both layers read this one drift, so the hiss flares at the moments when the rumble does.
        Func<double, double> catches = Sources.Drift(45, random);
        // Where the drift is 0.5, the rumble is scaled by 0.65 and the squared hiss by only 0.25,
        // so the hiss stands out on strong catches. The floor of 0.3 keeps the rumble going when
        // the drift is at zero.
        return Sources.Pink(seconds, random).BandPass(420, 0.8).Shape(t => 0.3 + 0.7 * catches(t)).Swell(0.4)
            .Mix(Sources.White(seconds, random).BandPass(1700, 1).Shape(t => catches(t) * catches(t)).Swell(0.4), 0, 0.3);
    }

    /// <summary>A taut string that is let go.</summary>
    public static Signal Twang(SeededRandom random, double hertz, double decay)
    {
        // Drawn once, outside the Select, so that the seven partials share one root.
        double pitch = random.Vary(hertz, 0.06);
        // Partials are stretched a little, as in a stiff string: the seventh sounds at about 7.51
        // times the root instead of 7. Higher ones are weaker and fade sooner.
        return Sources.Strike(Enumerable.Range(1, 7).Select(i => new Mode(pitch * i * (1 + 0.0015 * i * i), decay / Math.Sqrt(i), 0.6 / i)))
            .Mix(Sources.Grain(1800, 1, 0.015, random), 0, 0.4);
    }

    public static Signal Shimmer(SeededRandom random, int notes, double gap)
    {
        int[] scale = [3, 7, 10, 12, 15, 19, 22, 24, 27];
        // The remainder by nine wraps long runs back to the bottom of the scale: i of 8 with a
        // draw of 2 gives index 1, which is step 7. The draw keeps the climb from being a plain
        // scale.
        Signal shimmer = Row(notes, gap, i => Mallets.Bell(Mallets.Note(scale[Math.Min(scale.Length - 1, (i + random.Count(0, 3)) % scale.Length)]), 0.7).Gain(0.5));
        return Room.Around(shimmer, 0.5, 2);
    }

    static Signal Tune(SeededRandom random)
    {
        // The length of this list sets the number of notes; eight at 0.17 s put the last at 1.19
        // s.
        int[] steps = [3, 7, 10, 15, 12, 10, 7, 10];
        return Row(steps.Length, 0.17, i => Mallets.Bell(Mallets.Note(steps[i]), 0.6));
    }

    /// <summary>
    /// Calls make once per step in rising order, so random draws inside it follow the steps. A
    /// sound longer than the gap overlaps the next one, and a count of zero gives an empty signal.
    /// </summary>
    static Signal Row(int count, double gap, Func<int, Signal> make)
    {
        var row = new Signal(0);
        for (int i = 0; i < count; i++)
            row.Mix(make(i), gap * i);
        return row;
    }
}
