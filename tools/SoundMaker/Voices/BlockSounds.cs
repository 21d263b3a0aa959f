/*
 * Makes four recipes for each material by layering its Touch at different strengths, pitches and
 * delays. A step is two touches, a hit one, a placed block two, and a break two blows followed by
 * falling pieces. Finish ends each of them with room, then filters, so the material's Top also
 * limits the echo.
 */
namespace Tamberlyn.SoundMaker;

/// <summary>Steps on, hits against, breaking and placing of every material.</summary>
static class BlockSounds
{
    /// <summary>
    /// Read anew each time, this yields fresh recipes. Level shifts all four alike, so breaking
    /// stays 8.5 above stepping for each material.
    /// </summary>
    public static IEnumerable<Recipe> All => Materials.All.SelectMany(material => new Recipe[]
    {
        new($"Blocks/{material.Name}/step", 5, -31 + material.Level, random => Step(material, random)),
        new($"Blocks/{material.Name}/hit", 4, -28 + material.Level, random => Hit(material, random)),
        new($"Blocks/{material.Name}/place", 3, -25 + material.Level, random => Place(material, random)),
        new($"Blocks/{material.Name}/break", 4, -22.5 + material.Level, random => Break(material, random)),
    });

    /// <summary>The heel lands, the sole rolls after it.</summary>
    static Signal Step(Material material, SeededRandom random)
    {
        double pitch = random.Range(0.9, 1.08);
        Signal step = material.Touch(random, random.Range(0.5, 0.65), pitch, 0.06);
        step.Mix(material.Touch(random, random.Range(0.22, 0.34), pitch * 1.12, 0.07), random.Range(0.055, 0.085));
        return Finish(material, step.LowPass(6500), 0.12);
    }

    static Signal Hit(Material material, SeededRandom random) =>
        Finish(material, material.Touch(random, random.Range(0.65, 0.8), random.Range(1.0, 1.2), 0.035), 0.12);

    /// <summary>A firm blow, then the block comes to rest.</summary>
    static Signal Place(Material material, SeededRandom random)
    {
        Signal place = material.Touch(random, 0.95, random.Range(0.8, 0.9), 0.05);
        place.Mix(material.Touch(random, 0.3, random.Range(0.95, 1.1), 0.04), random.Range(0.05, 0.07));
        return Finish(material, place, 0.18);
    }

    /// <summary>The block gives way, and its pieces fall one after the other.</summary>
    static Signal Break(Material material, SeededRandom random)
    {
        Signal crash = material.Touch(random, 1, random.Range(0.75, 0.9), 0.12);
        crash.Mix(material.Touch(random, 0.8, random.Range(0.95, 1.15), 0.1), random.Range(0.018, 0.035));
        for (int i = 0; i < material.Pieces; i++)
        {
            // Each piece gets its own slice of the fall, with chance only inside it: with 8
            // pieces, the third has a share from 0.25 up to 0.375. Later pieces are softer, from
            // 0.5 down to 0.17. With no pieces the loop is skipped, and so is the division.
            double share = (i + random.Next()) / material.Pieces;
            double pitch = random.Pitch(0.95, material.PieceRise * 1.15);
            crash.Mix(material.Touch(random, 0.5 - 0.33 * share, pitch, 0.05), 0.05 + 0.26 * share);
        }
        return Finish(material, crash, 0.2);
    }

    /// <summary>
    /// The high-pass takes out rumble below 45 hertz, and the last filter keeps the sound within
    /// the material's range.
    /// </summary>
    static Signal Finish(Material material, Signal sound, double room) =>
        Room.Around(sound, room).HighPass(45).LowPass(material.Top);
}
