namespace Tamberlyn.Game;

/// <summary>A looping fire sound that moves in a circle, to demonstrate panning and distance attenuation.</summary>
sealed class SoundExhibit : Component
{
    const float Radius = 3;
    Vector3 center;

    public static void Build(Vector3 position)
    {
        var holder = new SceneObject("Sound");
        holder.Transform.Position = position;
        var source = holder.Add<AudioSource>();
        source.Clip = Assets.Load<AudioClip>("Sounds/World/bonfire");
        source.SpatialBlend = 1;
        source.Loop = true;
        holder.Add<SoundExhibit>().center = position;
    }

    protected override void OnFrame()
    {
        var angle = Time.Now * 0.7f;
        Transform.Position = center + new Vector3(MathF.Sin(angle), 0.5f, MathF.Cos(angle)) * Radius;
    }
}
