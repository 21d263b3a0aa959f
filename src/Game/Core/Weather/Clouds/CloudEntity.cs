using System.Collections;

namespace Tamberlyn.Game;

/// <summary>A box-shaped cloud that drifts along z and can strike with lightning.</summary>
public sealed class CloudEntity : StructureEntity
{
    /// <summary>
    /// The cloud layer repeats at this distance, and each cloud is shown in the repetition nearest to the camera. So the sky is equally
    /// full in worlds of any size, and at their edges. The Cloud shader fades clouds out before they wrap around.
    /// </summary>
    public const float LayerSize = 640;

    float _speed;
    float _speedMultiplier = 1;
    LineRenderer? _lineRenderer;

    /// <summary>Raised on the master with the impact, after a strike has set fire and dealt damage.</summary>
    public event Action<Vector3>? LightningStrike;

    public void SetData(StructureData structure) => data = structure;

    public void SetSpeedMultiplier(float multiplier) => _speedMultiplier = multiplier;

    public void SetSizeMultiplier(float multiplier) => Transform.LocalScale = new Vector3(multiplier, 1, multiplier);

    public float SqrDistanceFrom(float x, float z) => GetOffsetFrom(new Vector3(x, Transform.Position.Y, z)).LengthSquared();

    /// <summary>Shows a strike.</summary>
    /// <param name="hasEffect">This peer is the master, and the strike has done damage.</param>
    public void SpawnLightning(LightningData lightning, Vector3Int impact, int seed, bool hasEffect)
    {
        var reach = new Vector3(data!.sizeX / 4, 0, data.sizeZ / 4);
        var offset = GetOffsetFrom(impact);
        var origin = impact + offset + Vector3.Clamp(-offset, -reach, reach);
        if (hasEffect)
            SafeEvent.Raise(LightningStrike, impact);
        StartRoutine(ShowLightning(origin, impact, lightning, new Random(seed)));
    }

    /// <summary>A zigzag line from the origin to the impact.</summary>
    internal static Vector3[] GenerateLightning(Vector3 origin, Vector3 impact, LightningData lightning, Random random)
    {
        var segments = random.Next(lightning.lightningSegmentsMin, lightning.lightningSegmentsMax + 1);
        var side = new Vector3(random.Next(-1, 2), 0, random.Next(-1, 2));
        // Without any sideways direction the bolt would be a straight line.
        if (side == Vector3.Zero)
            side = new Vector3(1, 0, 1);
        var points = new Vector3[segments + 1];
        (points[0], points[^1]) = (origin, impact);
        for (var i = 1; i < segments; i++, side = -side)
        {
            var jitter = new Vector3(random.NextSingle(), 0, random.NextSingle()) * lightning.lightningSegmentsDiviation;
            points[i] = points[i - 1] + (impact - points[i - 1]) / (segments - i + 1) + jitter * side;
        }
        return points;
    }

    protected override void OnCreate() => _speed = new FloatRange(WorldData.Instance!.cloudSpeed.X, WorldData.Instance.cloudSpeed.Y).PickRandom();

    protected override void OnFrame()
    {
        var center = Camera.Main.OrNull()?.Transform.Position ?? default;
        Transform.Position = center + GetOffsetFrom(center) + Vector3.UnitZ * (_speed * _speedMultiplier * Time.Delta);
    }

    /// <summary>From the point to the nearest repetition of this cloud.</summary>
    Vector3 GetOffsetFrom(Vector3 point)
    {
        var offset = Transform.Position - point;
        return offset - LayerSize * new Vector3(MathF.Round(offset.X / LayerSize), 0, MathF.Round(offset.Z / LayerSize));
    }

    IEnumerator ShowLightning(Vector3 origin, Vector3 impact, LightningData lightning, Random random)
    {
        var line = _lineRenderer ??= CreateLine();
        for (var phases = random.Next(lightning.lightningPhasesMin, lightning.lightningPhasesMax + 1); phases > 0; phases--)
        {
            line.SetPoints(GenerateLightning(origin, impact, lightning, random));
            if (SettingsManager.IsWeatherEnabled)
                CloudGeneration.Flash = 1;
            yield return Wait.Seconds(lightning.lightningPhaseDuration);
        }
        line.SetPoints([]);
    }

    LineRenderer CreateLine()
    {
        var line = new SceneObject("Bolt", Transform).Add<LineRenderer>();
        line.SharedMaterial = EffectTemplates.GetMaterial("Lightning", "Textures/Effects/clear");
        line.Width = new((0, 4), (1, 1.8f));
        return line;
    }
}
