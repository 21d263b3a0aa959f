/*
 * Builds the looping backgrounds, each with a function that takes a random source and returns the
 * channels of a finished Scene. Such a function lays long noise beds, sets short sounds over them
 * at chosen times, sides and gains, and sends the whole through Hall last. Gusts and Slowly supply
 * the drifting noise and loudness for the beds, and BlastSounds borrows Gusts too. Draws from the
 * random source happen in order, so an added or moved draw changes what follows it in that loop.
 */
namespace Tamberlyn.SoundMaker;

/// <summary>The loops that surround the player: places and weather.</summary>
static class AmbienceSounds
{
    /// <summary>
    /// In seconds. The hum in Cave depends on it: 55, 55.25 and 82.5 hertz make 2640, 2652 and 3960
    /// whole cycles in 48 seconds, so each tone meets itself at the seam. Another length needs
    /// pitches that fit it.
    /// </summary>
    const double Length = 48;

    /// <summary>For places whose loop has nothing that stands out.</summary>
    const double ShortLength = 30;

    public static readonly Recipe[] All =
    [
        Recipe.LoopAround("Ambience/forest", -36, Forest),
        Recipe.LoopAround("Ambience/night", -36, Night),
        Recipe.LoopAround("Ambience/underworld", -34, Underworld),
        Recipe.LoopAround("Ambience/cave", -36, Cave),
        Recipe.LoopAround("Ambience/underwater", -33, Underwater),
        Recipe.LoopAround("Ambience/rain", -33, random => Rain(random, 1)),
        Recipe.LoopAround("Ambience/storm", -30, random => Rain(random, 2.2)),
        Recipe.LoopAround("Ambience/snow_wind", -35, random => Wind(random, 0.5)),
        Recipe.LoopAround("Ambience/sand_wind", -32, random => Wind(random, 1.6)),
    ];

    static Signal[] Forest(SeededRandom random)
    {
        var scene = new Scene(Length);
        // Bed passes in the number of seconds it wants, so the noise has to be made to that length
        // and not to Length.
        scene.Bed(seconds => Gusts(random, seconds, 250, 900, 0.12), 0.5);
        scene.Bed(seconds => Gusts(random, seconds, 2200, 4200, 0.16).HighPass(1200), 0.12);
        // A few birds, each with its own tree and its own song.
        for (int bird = 0; bird < 6; bird++)
        {
            // Drawn once per bird, outside the inner loop, so that the bird repeats its own tune
            // instead of inventing a new one at each call.
            Func<Signal> song = Song(random);
            double side = random.Range(-0.9, 0.9), far = random.Range(0.05, 0.16);
            double at = random.Range(0, Length);
            for (int i = 0; i < random.Count(2, 4); i++)
            {
                // The start may run past the end and is wrapped: a bird at 45 that waits 7 seconds
                // comes to 52 and sings at 4.
                scene.Set(song(), at % Length, side, far);
                at += random.Range(3, 9);
            }
        }
        return scene.Hall(0.5, 1.6, 2800).Channels;
    }

    /// <summary>One bird's phrase; every call sings it anew with small changes.</summary>
    static Func<Signal> Song(SeededRandom random)
    {
        double pitch = random.Pitch(1900, 4300), gap = random.Range(0.09, 0.24);
        int count = random.Count(2, 6);
        // ToArray makes the draws here and now. The function returned below then holds fixed
        // notes, and its calls differ only by what Call and the timing vary.
        Whistle[] notes = Enumerable.Range(0, count).Select(_ => new Whistle
        {
            Seconds = random.Range(0.05, 0.18),
            Pitch = [pitch * random.Range(0.85, 1.2), pitch * random.Range(0.8, 1.3), pitch * random.Range(0.8, 1.1)],
            Trill = random.Next() < 0.3 ? 0.04 : 0,
            TrillRate = random.Range(22, 40),
            Edge = 0.06,
        }).ToArray();
        return () =>
        {
            var phrase = new Signal(0);
            // The jitter scales with i, so the first note starts exactly at 0 and later ones stray
            // further: with a gap of 0.2, the fourth falls between 0.582 and 0.618.
            for (int i = 0; i < notes.Length; i++)
                phrase.Mix(notes[i].Call(random), gap * i * random.Range(0.97, 1.03));
            return phrase;
        };
    }

    static Signal[] Night(SeededRandom random)
    {
        var scene = new Scene(Length);
        scene.Bed(seconds => Gusts(random, seconds, 140, 480, 0.1), 0.16);
        scene.Bed(seconds => Gusts(random, seconds, 1500, 2800, 0.14).HighPass(800), 0.05);
        // Each cricket keeps its own pitch and beat, and rests now and then. They sit on both sides by turns.
        for (int cricket = 0; cricket < 8; cricket++)
        {
            // cricket % 2 * 2 - 1 gives -1 for even and 1 for odd crickets, which puts them left
            // and right by turns at a random distance from the middle.
            double hertz = random.Range(3300, 4700), beat = random.Range(0.45, 0.9), side = (cricket % 2 * 2 - 1) * random.Range(0.15, 0.95), far = random.Range(0.01, 0.03);
            // The pitch drops within the pulse: 4000 hertz starts at 4080 and ends near 3914 after
            // 0.026 seconds. One pulse serves all chirps of this cricket.
            Signal pulse = Sources.Sine(0.026, t => hertz * (1.02 - 1.6 * t)).Swell(0.45);
            int pulses = random.Count(2, 4);
            double start = random.Range(0, Length);
            // Time runs on from start and is wrapped only when a pulse is set. Stopping one second
            // short of a full round keeps the last chirps from running into the first ones. The
            // inner loop moves the same variable, so the rest of 2 to 7 seconds counts from the
            // end of a run.
            for (double at = start; at < start + Length - 1; at += random.Range(2, 7))
                for (int chirps = random.Count(5, 14); chirps > 0 && at < start + Length - 1; chirps--, at += beat * random.Range(0.96, 1.04))
                    for (int i = 0; i < pulses; i++)
                        scene.Set(pulse, (at + i * 0.036) % Length, side, far * random.Range(0.8, 1));
        }
        // An owl calls, one long call and two short ones, and another answers from far away.
        Hoot(14, 370, 0.5, 0.22);
        Hoot(20.5, 430, -0.6, 0.1);
        return scene.Hall(0.45, 1.8, 2600).Channels;

        // The calls start 0, 1.15 and 1.5 seconds after the given time. Both owls are done long
        // before the loop ends, so nothing needs wrapping here.
        void Hoot(double at, double hertz, double side, double gain)
        {
            foreach ((double delay, double seconds) in new[] { (0, 0.55), (1.15, 0.2), (1.5, 0.65) })
                scene.Set(new Whistle { Seconds = seconds, Pitch = [hertz * 0.97, hertz * 1.04, hertz * 0.93], Trill = 0.008, TrillRate = 6, Edge = 0.08 }.Call(random), at + delay, side, gain);
        }
    }

    /// <summary>
    /// The hum fits ShortLength: 41, 41.2 and 61.5 hertz make 1230, 1236 and 1845 cycles in 30
    /// seconds. Ember gain rises with the cube of a random share, so 0.5 gives only 0.0825 while 1
    /// gives 0.52, and few embers stand out.
    /// </summary>
    static Signal[] Underworld(SeededRandom random)
    {
        var scene = new Scene(ShortLength);
        scene.Bed(seconds => Gusts(random, seconds, 70, 220, 0.14), 0.28);
        // Hot air sighs, which small speakers can play too.
        scene.Bed(seconds => Gusts(random, seconds, 350, 1100, 0.12).HighPass(250), 0.16);
        // The rock hums; all periods fit the loop.
        foreach ((double hertz, double side) in new[] { (41.0, -0.4), (41.2, 0.4), (61.5, 0) })
            scene.Set(Sources.Sine(ShortLength, hertz), 0, side, 0.025);
        // Lava heaves and bursts.
        for (int i = 0; i < 52; i++)
        {
            double hertz = random.Pitch(80, 300), decay = random.Range(0.1, 0.3);
            // The hiss enters at 60 % of the bubble's decay, as if released when the skin breaks.
            Signal burst = Sources.Bubble(hertz, decay, 0.9).Mix(Sources.Pink(decay, random).LowPass(900).Decay(decay, 0.02), decay * 0.6, 0.4);
            scene.Set(burst, random.Range(0, ShortLength), random.Range(-0.9, 0.9), random.Range(0.2, 0.7));
        }
        // Embers crackle.
        for (int i = 0; i < 260; i++)
            scene.Set(Sources.Grain(random.Pitch(900, 3800), 2, random.Range(0.004, 0.02), random), random.Range(0, ShortLength), random.Range(-1, 1), 0.02 + 0.5 * Math.Pow(random.Next(), 3));
        return scene.Hall(0.6, 3, 1900, 1.8).Channels;
    }

    static Signal[] Cave(SeededRandom random)
    {
        var scene = new Scene(Length);
        scene.Bed(seconds => Gusts(random, seconds, 90, 260, 0.08), 0.9);
        // The air of a large hollow hums; all periods fit the loop.
        foreach ((double hertz, double side) in new[] { (55.0, -0.3), (55.25, 0.3), (82.5, 0.1) })
            scene.Set(Sources.Sine(Length, hertz), 0, side, 0.035);
        for (int spring = 0; spring < 5; spring++)
        {
            double side = random.Range(-0.9, 0.9), hertz = random.Pitch(700, 1900), gap = random.Range(3.1, 8.3), loud = random.Range(0.05, 0.2);
            // Each spring keeps its own place, pitch and rough beat. Its first drop falls within
            // one gap, and none starts in the last half second, so the times need no wrapping.
            for (double at = random.Range(0, gap); at < Length - 0.5; at += gap * random.Range(0.85, 1.15))
            {
                // A second, higher bubble follows 0.035 seconds later at half the gain. Only the
                // first one varies in pitch from drop to drop.
                Signal drop = Sources.Bubble(hertz * random.Range(0.96, 1.05), 0.07, 0.5).Mix(Sources.Bubble(hertz * 1.7, 0.03, 0.3), 0.035, 0.5);
                scene.Set(drop, at, side, loud * random.Range(0.7, 1));
            }
        }
        for (int i = 0; i < 3; i++)
            scene.Set(Materials.Gravel.Touch(random, 0.4, 1, 0.3), random.Range(0, Length), random.Range(-1, 1), 0.05);
        return scene.Hall(0.9, 4.5, 2400, 1.8).Channels;
    }

    static Signal[] Underwater(SeededRandom random)
    {
        var scene = new Scene(Length);
        scene.Bed(seconds => Gusts(random, seconds, 120, 420, 0.2).LowPass(500), 1);
        for (int i = 0; i < 15; i++)
            scene.Set(PlayerSounds.Bubbles(random, random.Count(3, 12), random.Range(0.3, 1.2)).LowPass(900), random.Range(0, Length), random.Range(-0.8, 0.8), random.Range(0.03, 0.1));
        for (int i = 0; i < 4; i++)
        {
            double hertz = random.Pitch(110, 210);
            Signal song = Sources.Sine(4, t => hertz * (1 + 0.12 * Math.Sin(t * 1.3))).Swell(0.5);
            // Each song has its own slot of 12 seconds. The latest can start at 42 and last to 46,
            // and two neighbours stay at least 2 seconds apart.
            scene.Set(song, i * 12 + random.Range(0, 6), random.Range(-0.8, 0.8), 0.03);
        }
        return scene.Hall(0.6, 2.5, 900, 1.5).Channels;
    }

    static Signal[] Rain(SeededRandom random, double strength)
    {
        var scene = new Scene(Length);
        scene.Bed(seconds => Sources.White(seconds, random).LowPass(5200).HighPass(900).Shape(Slowly(random, 0.25, 0.8)), 0.1 * strength);
        // Wind grows with the square of strength and the hiss above only in proportion: 2.2 lifts
        // this gain from 0.14 to about 0.68, but the hiss from 0.1 to 0.22.
        scene.Bed(seconds => Gusts(random, seconds, 160, 500, 0.15), 0.14 * strength * strength);
        for (int i = 0; i < 3200; i++)
        {
            // One number decides both kind and gain, so the rare bubbles, about 48 in 3200, are
            // also the loudest drops. The fourth power keeps the others low: 0.5 gives a gain of
            // 0.02, 1 gives 0.17.
            double loud = random.Next();
            // Most drops are small and far; a few hit something near.
            Signal drop = loud > 0.985
                ? Sources.Bubble(random.Pitch(600, 1500), 0.03, 0.6)
                : Sources.Grain(random.Pitch(1400, 5200), 2.5, random.Range(0.006, 0.018), random);
            scene.Set(drop, random.Range(0, Length), random.Range(-1, 1), 0.16 * loud * loud * loud * loud + 0.01);
        }
        return scene.Hall(0.15, 0.7).Channels;
    }

    static Signal[] Wind(SeededRandom random, double grit)
    {
        var scene = new Scene(Length);
        scene.Bed(seconds => Gusts(random, seconds, 160, 700, 0.22), 0.8);
        // Where the wind finds an edge, it whistles.
        scene.Bed(seconds =>
        {
            // Made once per bed and caught by the filter below, so the whistle glides along one
            // curve: a drift of 0 puts it at 420 hertz, 1 at 940.
            Func<double, double> pitch = Sources.Drift(0.35, random);
            return Sources.Pink(seconds, random).BandPass(t => 420 + 520 * pitch(t), 9).Shape(Slowly(random, 0.3, 1));
        }, 0.5);
        // The only layer that grit touches. Snow at 0.5 and sand at 1.6 differ in how loud this
        // hiss is, 0.0175 against 0.056.
        scene.Bed(seconds => Sources.White(seconds, random).HighPass(2500).LowPass(6500).Shape(Slowly(random, 0.6, 1)), 0.035 * grit);
        return scene.Hall(0.2, 1.2).Channels;
    }

    /// <summary>Air that comes and goes, brighter as it grows stronger.</summary>
    public static Signal Gusts(SeededRandom random, double seconds, double calm, double strong, double perSecond)
    {
        Func<double, double> force = Sources.Drift(perSecond, random), flutter = Sources.Drift(perSecond * 7, random);
        double Force(double t) => 0.8 * force(t) + 0.2 * flutter(t);
        // The same force opens the filter and raises the gain, which ties brightness to strength.
        // With calm 250 and strong 900, a force of 0.5 gives a cut-off of 575 hertz and a gain of
        // 0.675; at 0 the air still keeps 35 %.
        return Sources.Pink(seconds, random).HighPass(calm / 2).LowPass(t => calm + (strong - calm) * Force(t)).Shape(t => 0.35 + 0.65 * Force(t));
    }

    static Func<double, double> Slowly(SeededRandom random, double perSecond, double depth)
    {
        Func<double, double> drift = Sources.Drift(perSecond, random);
        // The factor 0.8 keeps some sound even at full depth: with a drift of 1, depth 1 leaves a
        // gain of 0.2 and depth 0.8 leaves 0.36.
        return t => 1 - depth * 0.8 * drift(t);
    }
}
