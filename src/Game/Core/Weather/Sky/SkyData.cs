/*
 * Loads the sky's gradients and rejects a file with bad positions, so that a mistake shows up at
 * loading. Read checks the section names, then ReadGradient turns each section into keys scaled to
 * 0 to 1.
 */
namespace Tamberlyn.Game;

/// <summary>The colors of the sky and its light, from assets/Data/World/Sky.yaml.</summary>
/// <param name="Zenith">By <see cref="LightDayNight.skyboxOffset"/>, like <paramref name="Horizon"/>. The other gradients are by the fraction of the day.</param>
public sealed record SkyData(Gradient Zenith, Gradient Horizon, Gradient Glow, Gradient Light, Gradient Ambient)
{
    const int HoursPerDay = 24;

    public static SkyData Load() => Read(DataNode.Load(Path.Combine(Assets.Root, "Data", "World", "Sky.yaml")));

    internal static SkyData Read(DataNode node)
    {
        node.CheckKeys("zenith", "horizon", "glow", "light", "ambient");
        return new(ReadGradient(node, "zenith", 1), ReadGradient(node, "horizon", 1),
            ReadGradient(node, "glow", HoursPerDay), ReadGradient(node, "light", HoursPerDay), ReadGradient(node, "ambient", HoursPerDay));
    }

    /// <summary>
    /// Positions are divided by the range: hour 6 of 24 becomes 0.25, while a range of 1 leaves
    /// them as they are.
    /// </summary>
    static Gradient ReadGradient(DataNode parent, string name, float range)
    {
        var keys = new List<(float Time, Color Color)>();
        foreach (var (key, value) in parent[name]?.Entries ?? [])
        {
            if (!float.TryParse(key, System.Globalization.CultureInfo.InvariantCulture, out var position) || position < 0 || position > range)
                throw value.Error($"'{key}' is not a number from 0 to {range}");
            // Keys must rise strictly in file order, so a repeated position fails too.
            if (keys.Count > 0 && position / range <= keys[^1].Time)
                throw value.Error($"{key} must be greater than the position before it");
            var color = DataReader.Read<Vector3>(value);
            keys.Add((position / range, new Color(color.X, color.Y, color.Z)));
        }
        // A missing section yields no entries and so ends in this error, just like an empty one.
        return keys.Count > 0 ? new Gradient([.. keys]) : throw parent.Error($"'{name}' needs at least one colour");
    }
}
