/*
 * Builds the sounds of a player's voice, movement, eating and water. Grunt and Death copy the
 * shared Voice with their own length, pitch and mouth curves, and the results are layered with
 * touches of cloth or dirt. Swing, Splash and Bubbles also serve the recipes in UseSounds. Order
 * within a chain matters: a filter works on what has been mixed so far, so the underwater hit is
 * dulled at 520 Hz before its bubbles are added.
 */
namespace Tamberlyn.SoundMaker;

/// <summary>What is heard of a player's own body and hands.</summary>
static class PlayerSounds
{
    static readonly Throat Voice = new() { Formants = [620, 1250, 2500], Rough = 0.18, Breath = 0.22 };

    public static readonly Recipe[] All =
    [
        new("Player/attack", 4, -29, random => Swing(random, 0.2, 1)),
        new("Player/damage", 4, -23, Damage),
        new("Player/underwater_damage", 3, -24, random => Damage(random).LowPass(520).Mix(Bubbles(random, 8, 0.25), 0.04, 0.6)),
        new("Player/underwater_bubble", 4, -27, random => Bubbles(random, 7, 0.3)),
        new("Player/eat", 4, -26, Eat),
        new("Player/drink", 3, -26, Drink),
        new("Player/drop", 2, -28, random => Swing(random, 0.12, 0.8).Gain(0.5).Mix(Materials.Cloth.Touch(random, 0.7, 1, 0.04), 0.1)),
        new("Player/pick_up", 3, -27, PickUp),
        new("Player/fall", 3, -22, random => Materials.Dirt.Touch(random, 1, 0.8, 0.08).Mix(Materials.Cloth.Touch(random, 0.8, 0.9, 0.1), 0.02).Mix(Grunt(random, 0.16, 1), 0.04, 0.5)),
        new("Player/splash", 3, -22, random => Splash(random, 0.7, 26)),
        new("Player/swim", 4, -29, random => Splash(random, 0.5, 9).LowPass(2600)),
        new("Player/death", 2, -21, Death),
    ];

    /// <summary>Something that moves fast through the air.</summary>
    public static Signal Swing(SeededRandom random, double seconds, double pitch)
    {
        double length = random.Vary(seconds, 0.12), top = random.Vary(1300, 0.15) * pitch;
        // For a pitch of 1, the half sine lifts the band from 350 Hz to about 1650 Hz at mid-swing
        // and back. Length is drawn once so that noise and sweep end together, and Min stops the
        // sine from going negative after that.
        return Sources.Pink(length, random).BandPass(t => 350 * pitch + top * Math.Sin(Math.PI * Math.Min(1, t / length)), 1.6).Swell(0.55);
    }

    /// <summary>Water that is thrown up and falls back.</summary>
    public static Signal Splash(SeededRandom random, double seconds, int drops)
    {
        // The cutoff starts at 6100 Hz and sinks towards 900 Hz; in a splash of 0.7 s it is near
        // 2800 Hz after 0.14 s.
        Signal splash = Sources.White(seconds, random).Decay(seconds * 0.8, 0.012)
            .LowPass(t => 900 + 5200 * Math.Exp(-t / (seconds * 0.2))).HighPass(260).Gain(0.5);
        splash.Mix(Sources.Thud(85, 0.14), 0, 0.5);
        for (int i = 0; i < drops; i++)
        {
            double hertz = random.Pitch(420, 2100);
            // The square root pushes drops towards the end: a draw of 0.25 already lands halfway
            // through the window, which is three quarters of the splash.
            splash.Mix(Sources.Bubble(hertz, random.Range(0.02, 0.07), random.Range(0.1, 0.8)), seconds * 0.75 * Math.Sqrt(random.Next()), random.Range(0.05, 0.2));
        }
        return splash;
    }

    /// <summary>
    /// Spaces the bubbles evenly over the given time, plus jitter: seven over 0.3 s start about
    /// 0.043 s apart.
    /// </summary>
    public static Signal Bubbles(SeededRandom random, int count, double over)
    {
        var bubbles = new Signal(0);
        for (int i = 0; i < count; i++)
            bubbles.Mix(Sources.Bubble(random.Pitch(260, 900), random.Range(0.04, 0.1), random.Range(0.3, 1)), over * i / count + random.Range(0, 0.03), random.Range(0.4, 1));
        return bubbles.LowPass(2200);
    }

    static Signal Grunt(SeededRandom random, double seconds, double pitch) => (Voice with
    {
        Seconds = seconds,
        Pitch = [205 * pitch, 185 * pitch, 140 * pitch],
        Mouth = [1.15, 0.95, 0.75],
        Attack = 0.2,
    }).Call(random);

    static Signal Damage(SeededRandom random) => Grunt(random, 0.2, random.Range(0.95, 1.15)).Gain(0.8)
        .Mix(Materials.Cloth.Touch(random, 0.9, 1, 0.03), 0, 0.7);

    /// <summary>
    /// The body lands at 0.5 s, before the voice of 0.7 s is over, so a change of Seconds has to
    /// move both touches.
    /// </summary>
    static Signal Death(SeededRandom random) => (Voice with
    {
        Seconds = 0.7,
        Pitch = [215, 190, 140, 95],
        Mouth = [1.1, 1, 0.8, 0.65],
        Breath = 0.35,
        Attack = 0.15,
    }).Call(random).Mix(Materials.Dirt.Touch(random, 1, 0.8, 0.08), 0.5, 0.9).Mix(Materials.Cloth.Touch(random, 0.8, 0.9, 0.08), 0.56, 0.8);

    static Signal Eat(SeededRandom random)
    {
        var crunch = new Signal(0);
        int bites = random.Count(2, 3);
        // Nine grains crowd into the first 0.05 s of a bite, and the next bite waits until 0.14 s.
        // Their gain loses a quarter with each bite, down to half at the third; at a fifth it
        // would be zero.
        for (int bite = 0; bite < bites; bite++)
        {
            for (int i = 0; i < 9; i++)
                crunch.Mix(Sources.Grain(random.Pitch(700, 3200), 2, random.Range(0.01, 0.022), random), 0.14 * bite + 0.05 * random.Next(), random.Range(0.4, 1) * (1 - 0.25 * bite));
            crunch.Mix(Sources.Thud(150, 0.05), 0.14 * bite, 0.35);
        }
        return crunch.LowPass(4200);
    }

    static Signal Drink(SeededRandom random)
    {
        var gulps = new Signal(0);
        for (int i = 0; i < 3; i++)
        {
            // One pitch is drawn for both bubbles, so the second answers 0.05 s later at 1.9 times
            // the first, 570 Hz after 300 Hz.
            double at = 0.19 * i + random.Range(0, 0.02), hertz = random.Range(250, 330);
            gulps.Mix(Sources.Bubble(hertz, 0.1, 1.1), at, 0.9);
            gulps.Mix(Sources.Bubble(hertz * 1.9, 0.05, 0.7), at + 0.05, 0.4);
            gulps.Mix(Sources.Grain(700, 1.2, 0.05, random), at, 0.5);
        }
        return gulps.LowPass(2400);
    }

    /// <summary>A small bubble that pops upward, at slightly different pitches.</summary>
    static Signal PickUp(SeededRandom random)
    {
        // The glide below raises the drawn pitch by 45 percent in 0.09 s, so 523 Hz ends near 758
        // Hz.
        double hertz = random.Pick([523.0, 587.0, 659.0]);
        return Sources.Sine(0.09, t => hertz * (1 + 5 * t)).Decay(0.09, 0.004).Mix(Sources.Grain(2600, 1.5, 0.012, random), 0, 0.35);
    }
}
