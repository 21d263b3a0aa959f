/*
 * Each instance of the firework template is one rocket that runs by itself. OnStart picks its
 * tilt, color, flight time and speed at random and starts the routine that moves it frame by
 * frame. At the end of the flight the routine stops the trail, plays the burst and its sound, and
 * destroys the object once the burst is over.
 */
using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Flies one firework rocket and bursts it, at the end of its flight or at the first solid block.</summary>
public sealed class FireworksHelper : Component
{
    public const string Path = "Prefabs/Effects/Firework/FireworkEffect";

    /// <summary>The maximum tilt from the vertical, in degrees.</summary>
    const float _spread = 12;
    /// <summary>
    /// Longer than the 2.4 seconds that a burst particle can live, so none is cut off.
    /// </summary>
    const float BurstSeconds = 3;
    const float SoundDistanceMultiplier = 9;

    /// <summary>
    /// With the speeds below, a free flight covers between 11 and 19.6 blocks.
    /// </summary>
    static readonly FloatRange _lifeTime = new(1, 1.4f);
    static readonly FloatRange _speed = new(11, 14);
    static readonly Color[] _colors = [new(1, 0.2f, 0.15f), new(1, 0.7f, 0.1f), new(0.2f, 1, 0.3f), new(0.3f, 0.95f, 1), new(0.9f, 0.25f, 1)];

    ParticleSystem _trailPS = null!;
    ParticleSystem _explosionPS = null!;

    public static void RegisterTemplate() => Template.Register(Path, static () =>
    {
        var root = new SceneObject("Firework");
        var rocket = root.Add<FireworksHelper>();
        // The trail needs a steady stream, so its burst count is 0, and looping and emission rate
        // are set again afterwards.
        var trail = rocket._trailPS = EffectTemplates.AddBurst(root, "Particle", "magic", 0);
        (trail.IsLooping, trail.EmissionRate, trail.Gravity) = (true, 90, new(0, -3, 0));
        (trail.Speed, trail.Size, trail.Lifetime) = (new(0.1f, 0.7f), new(0.25f, 0.45f), new(0.4f, 0.8f));
        trail.SizeOverLife = new((0, 1), (1, 0));
        var burst = rocket._explosionPS = EffectTemplates.AddBurst(root, "Particle", "magic", 260);
        (burst.PlayOnEnable, burst.Drag, burst.Gravity) = (false, 2, new(0, -2.5f, 0));
        (burst.Speed, burst.Size, burst.Lifetime) = (new(6, 13), new(0.45f, 0.8f), new(1.4f, 2.4f));
        burst.SizeOverLife = new((0, 1), (0.7f, 0.8f), (1, 0));
        return root;
    });

    protected override void OnStart()
    {
        // The second angle turns the tilt around the vertical; without it, rockets would lean
        // along one axis only.
        var rotation = Angles.FromEuler(new FloatRange(-_spread, _spread).PickRandom(), Random.Shared.Next(360), 0);
        var color = _trailPS.StartColor = _explosionPS.StartColor = _colors[Random.Shared.Next(_colors.Length)];
        _trailPS.ColorOverLife = new((0, color), (1, Color.White.WithAlpha(0)));
        // The particles end half opaque, but vanish because their size shrinks to 0.
        _explosionPS.ColorOverLife = new((0, color), (1, Color.White.WithAlpha(0.5f)));
        StartRoutine(FireworkRutine(_lifeTime.PickRandom(), _speed.PickRandom(), Vector3.Transform(Vector3.UnitY, rotation)));
    }

    IEnumerator FireworkRutine(float lifeTime, float speed, Vector3 direction)
    {
        for (var end = Time.Now + lifeTime; Time.Now < end;)
        {
            Transform.Position += direction * speed * Time.Delta;
            // Tested after the move, so the burst starts from inside the cell that was hit.
            if (LightGeneration.IsCollider(BlockProvider.Get(Vector3Int.CellOf(Transform.Position))))
                break;
            yield return null;
        }
        _trailPS.Stop();
        _explosionPS.Play();
        AudioManager.Existing.OrNull()?.PlayRandomSoundAtPosition(BlockDataBase.Instance.fireworks.explosion, Transform.Position, SoundDistanceMultiplier);
        // The particle systems belong to this object, so it must outlast the burst.
        Destroy(SceneObject, BurstSeconds);
    }
}
