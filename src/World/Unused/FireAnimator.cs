using System.Collections;

namespace Tamberlyn.World;

/// <summary>Plays the fire animation on a material that does not belong to a block, such as a burning creature's.</summary>
public sealed class FireAnimator : Component
{
    public Material? _material;
    MaterialAnimatorData data = new();

    protected override void OnStart()
    {
        MaterialAnimatorDatabase.Initialize();
        data = MaterialAnimatorDatabase.Instance!.fire;
        if (_material.Exists() && data.textures.Length > 0)
            StartRoutine(Animate(_material));
    }

    IEnumerator Animate(Material material)
    {
        for (var frame = 1; ; frame = (frame + 1) % data.textures.Length)
        {
            material.MainTexture = data.textures[frame % data.textures.Length];
            yield return Wait.Seconds(data.updateFrequency);
        }
    }
}
