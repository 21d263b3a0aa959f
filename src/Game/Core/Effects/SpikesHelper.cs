using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Raises the spikes of a trap out of the floor, holds them, and sinks them again.</summary>
public sealed class SpikesHelper : Component
{
    public const string Path = "Prefabs/Effects/Spikes";

    const int _moveSteps = 4;

    // Seconds per step, and at full height.
    const float _stepTime = 0.02f;
    const float _delay = 0.7f;

    /// <summary>The distance that the spikes rise, in blocks.</summary>
    const float _offset = 0.9f;

    Material material = null!;

    public static void RegisterTemplate() => Template.Register(Path, static () =>
    {
        var root = new SceneObject("Spikes");
        var material = root.Add<SpikesHelper>().material = new Material(Shader.Find("Entity")) { MainTexture = Assets.Load<Texture2D>("Textures/Blocks/Decor/iron") };
        // The root is at the top of the trap's cell. Each spike tapers in steps.
        for (var x = -1; x <= 1; x++)
            for (var z = -1; z <= 1; z++)
                foreach (var (top, height, width) in ((float, float, float)[])[(-0.55f, 0.4f, 0.16f), (-0.33f, 0.22f, 0.1f), (-0.17f, 0.16f, 0.04f)])
                    AddBox(root, material, new Vector3(x * 0.28f, top - height / 2, z * 0.28f), new Vector3(width, height, width));
        return root;
    });

    protected override void OnStart()
    {
        material.SetFloat("_Light", LightDayNight.GetMaxLight(Vector3Int.CellOf(Transform.Position - Vector3.UnitY / 2)));
        StartRoutine(Animate());
    }

    protected override void OnDestroy() => Destroy(material);

    static void AddBox(SceneObject root, Material material, Vector3 center, Vector3 size)
    {
        var box = new SceneObject("Spike", root.Transform);
        (box.Transform.LocalPosition, box.Transform.LocalScale) = (center, size);
        box.Add<MeshFilter>().SharedMesh = PrimitiveMeshes.Cube;
        box.Add<MeshRenderer>().SharedMaterials = [material];
    }

    IEnumerator Animate()
    {
        Transform.Position -= Vector3.UnitY * _offset;
        yield return Move(Vector3.UnitY);
        yield return Wait.Seconds(_delay);
        yield return Move(-Vector3.UnitY);
        Destroy(SceneObject);
    }

    IEnumerator Move(Vector3 direction)
    {
        for (var step = 0; step < _moveSteps; step++)
        {
            Transform.Position += direction * (_offset / _moveSteps);
            yield return Wait.Seconds(_stepTime);
        }
    }
}
