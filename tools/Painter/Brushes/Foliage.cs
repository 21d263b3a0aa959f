namespace Tamberlyn.Painter;

/// <summary>Crowns of trees.</summary>
public static class Foliage
{
    static readonly string[] Leaves =
    [
        ".44..\n45543\n34432\n.221.",
        "..44.\n.4543\n34432\n1221.",
        ".54.\n5443\n4332\n.21.",
        ".45\n4543\n.332\n..1",
    ];

    public static Bitmap Crown(string seed, Ramp ramp)
    {
        var image = new Bitmap().Fill(ramp[0]);
        var random = new SeededRandom(seed);
        var deep = new Ramp(ramp[0], ramp[0], ramp[1], ramp[1], ramp[2], ramp[2]);
        var middle = new Ramp(ramp[0], ramp[1], ramp[1], ramp[2], ramp[3], ramp[3]);
        foreach (var (layer, count) in new[] { (deep, 34), (middle, 30), (ramp, 20) })
            foreach (var (x, y) in Spots.Apart(random, count, 6))
                image.Stamp(random.Pick(Leaves), x, y, layer, mirror: random.Chance(0.25f));
        return image;
    }
}
