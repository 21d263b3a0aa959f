/*
 * Draws the stages of breaking from one table, worked out when the class is initialised, that
 * tells how far along a crack each pixel lies. Stage paints the pixels whose distance is below a
 * reach that grows with the stage, so cracks lengthen from the middle and never jump to another
 * place.
 */
namespace Tamberlyn.Painter;

/// <summary>The cracks that spread over a block while it is being broken.</summary>
public static class CrackTextures
{
    public const int Stages = 10;

    static readonly Rgba gap = new(22, 18, 30, 215);
    static readonly Rgba lip = new(255, 250, 235, 70);

    /// <summary>The distance from the middle, along the cracks, at which each pixel breaks.</summary>
    static readonly Dictionary<(int X, int Y), float> arrivals = Spread();

    public static Bitmap Stage(int stage)
    {
        var image = new Bitmap();
        // Stage 0 reaches 3 and stage 9 reaches 29.1.
        var reach = 3 + stage * 2.9f;
        foreach (var ((x, y), arrival) in arrivals)
            if (arrival < reach) image[x, y] = gap;
        // Puts a light edge under a gap where the pixel below is still empty; row 31 has none
        // below it.
        foreach (var ((x, y), arrival) in arrivals)
            if (arrival < reach && y < 31 && image[x, y + 1].A == 0) image[x, y + 1] = lip;
        return image;
    }

    static Dictionary<(int, int), float> Spread()
    {
        var reached = new Dictionary<(int, int), float>();
        var random = new SeededRandom("cracks");
        foreach (var angle in new[] { 0.5f, 1.9f, 3.3f, 4.9f }) Run(15.5f, 15.5f, angle, 0, 0);
        return reached;

        void Run(float x, float y, float angle, float way, int forks)
        {
            var straight = angle;
            // Cracks end at a distance of 34, their forks at 29 and forks of forks at 24.
            for (var step = 1; way < 34 - forks * 5; step++, way++)
            {
                if (x is < 0 or >= 32 || y is < 0 or >= 32) return;
                var place = ((int)x, (int)y);
                // Where cracks cross, the shorter distance wins, so the pixel breaks with the
                // crack that gets there first.
                if (!reached.TryGetValue(place, out var earlier) || earlier > way) reached[place] = way;
                // Turns are measured from the first direction, not the current one, so a crack
                // wavers by at most 0.95 radians and doesn't curl up.
                if (step % 4 == 0) angle = straight + (random.Unit() - 0.5f) * 1.9f;
                // Forks leave at steps 5, 12, 19 and so on, at most two levels deep. Starting at
                // way + 3 makes them appear a little after the crack they grow from.
                if (step % 7 == 5 && forks < 2) Run(x, y, straight + (random.Chance(0.5f) ? 1 : -1) * (0.7f + random.Unit() * 0.5f), way + 3, forks + 1);
                x += MathF.Cos(angle);
                y += MathF.Sin(angle);
            }
        }
    }
}
