using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The space in which particles begin.</summary>
public enum ParticleShape { Point, Box, Sphere, Cone }

/// <summary>How particles turn: flat to the camera, only around the vertical, or along their flight.</summary>
public enum ParticleFacing { Camera, Upright, Along }

/// <summary>Many small pictures that fly, change and fade: smoke, sparks, splinters, rain.</summary>
public sealed partial class ParticleSystem : Drawable
{
    /// <summary>Seconds that a round of emission takes.</summary>
    public float Duration { get; set; } = 1;

    public bool IsLooping { get; set; } = true;

    public bool PlayOnEnable { get; set; } = true;

    /// <summary>Particles a second.</summary>
    public float Rate { get; set; } = 10;

    /// <summary>Particles at once, at the start of each round.</summary>
    public int Burst { get; set; }

    public int MostParticles { get; set; } = 1000;

    /// <summary>Off: what flies goes on, nothing is added.</summary>
    public bool Emission { get; set; } = true;

    public FloatRange Lifetime { get; set; } = 1;

    public FloatRange Speed { get; set; } = 1;

    public FloatRange Size { get; set; } = 0.1f;

    /// <summary>Degrees at the start.</summary>
    public FloatRange Rotation { get; set; }

    /// <summary>Degrees a second.</summary>
    public FloatRange Spin { get; set; }

    public Color StartColor { get; set; } = Color.White;

    /// <summary>Over the life from 0 to 1, times the start colour.</summary>
    public Gradient ColorOverLife { get; set; } = Color.White;

    /// <summary>Over the life from 0 to 1, times the start size.</summary>
    public Curve SizeOverLife { get; set; } = 1;

    /// <summary>Where particles begin. A cone opens along the object's forward direction; from the others they fly to all sides.</summary>
    public ParticleShape Shape { get; set; } = ParticleShape.Cone;

    /// <summary>Half the size of the box; the radius of the others in x.</summary>
    public Vector3 ShapeSize { get; set; }

    public Vector3 ShapeOffset { get; set; }

    /// <summary>Half the opening of the cone in degrees.</summary>
    public float ConeAngle { get; set; } = 25;

    public Vector3 Gravity { get; set; }

    /// <summary>The part of the speed that is lost in a second.</summary>
    public float Drag { get; set; }

    public float SpeedLimit { get; set; } = float.PositiveInfinity;

    /// <summary>On: particles stay where they are when the object moves on.</summary>
    public bool IsWorldSpace { get; set; } = true;

    public ParticleFacing Facing { get; set; }

    /// <summary>How many frames the picture holds, across and down.</summary>
    public Vector2Int Sheet { get; set; } = new(1, 1);

    /// <summary>Frames shown during a life; 0 keeps the first one.</summary>
    public float SheetFrames { get; set; }

    /// <summary>Begins at any frame, so that splinters of a block show different pieces of it.</summary>
    public bool StartsAtRandomFrame { get; set; }

    /// <summary>Uses one picture of a larger texture instead of the whole.</summary>
    public Sprite? Sprite { get; set; }

    public bool IsPlaying { get; private set; }

    public int ParticleCount => count;

    /// <summary>Begins a round of emission; what flies already goes on.</summary>
    public void Play()
    {
        IsPlaying = true;
        age = 0;
        owed = 0;
        if (Emission)
            Emit(Burst);
    }

    /// <summary>Ends emission; particles finish their lives unless they are cleared.</summary>
    public void Stop(bool clear = false)
    {
        IsPlaying = false;
        if (clear)
            count = 0;
    }

    public void Emit(int number)
    {
        for (var i = 0; i < number && count < MostParticles; i++)
            Add();
    }
}
