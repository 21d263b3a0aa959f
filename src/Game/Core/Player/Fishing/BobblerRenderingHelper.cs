namespace Tamberlyn.Game;

/// <summary>The float at the end of a fishing line. Every peer creates its own copy.</summary>
public sealed class BobblerRenderingHelper : Component
{
    public const string Path = "Prefabs/Player/BobberPrefab";

    const float Size = 0.15f;

    public Transform RopeAttachment => Transform;

    public static void RegisterTemplate() => Template.Register(Path, static () =>
    {
        var root = new SceneObject("Bobber");
        root.Transform.LocalScale = new Vector3(Size);
        root.Add<MeshFilter>().SharedMesh = PrimitiveMeshes.Cube;
        root.Add<MeshRenderer>().SharedMaterial = EffectTemplates.GetMaterial("Entity", "Textures/Blocks/blockRed");
        root.Add<BobblerRenderingHelper>();
        return root;
    });
}
