namespace Tamberlyn.Game;

/// <summary>The right arm of the player's figure, cut out as a mesh of its own. It shares the body's materials, so it has the same look and light.</summary>
sealed class FirstPersonArm : Component
{
    /// <summary>The pose of the elbow, relative to the parent.</summary>
    static readonly Vector3 elbowPosition = new(0.07f, -0.1f, 0.02f);
    static readonly Vector3 elbowRotation = new(-118, -16, 0);

    /// <summary>Keeps the shoulder off the screen during a swing.</summary>
    static readonly Vector3 upperArmScale = new(1, 2, 1);

    Mesh mesh = null!;

    public static FirstPersonArm Build(Transform parent, PlayerRenderData body)
    {
        var arm = new SceneObject("Arm", parent) { Layer = RenderLayers.Hands };
        (arm.Transform.LocalPosition, arm.Transform.LocalEuler) = (elbowPosition, elbowRotation);
        arm.Add<MeshFilter>().SharedMesh = arm.Add<FirstPersonArm>().mesh = CutOutArm(body.Figure.Model);
        arm.Add<MeshRenderer>();
        var built = arm.Get<FirstPersonArm>()!;
        built.Dress(body);
        return built;
    }

    /// <summary>Called again when the body has got more layers.</summary>
    public void Dress(PlayerRenderData body) => SceneObject.Get<MeshRenderer>()!.SharedMaterials = [.. body.SleeveRenderers.Select(static renderer => renderer.Material)];

    /// <summary>Moves the arm along with a weapon that is being drawn.</summary>
    public void SetOffset(Vector3 offset) => Transform.LocalPosition = elbowPosition + offset;

    protected override void OnDestroy() => Destroy(mesh);

    /// <summary>The origin is the elbow. A figure's vertices are relative to their bone, whose index is the third texture coordinate.</summary>
    static Mesh CutOutArm(FigureModel model)
    {
        var (forearm, bone) = model.Bones.Index().First(static entry => entry.Item.Name == "RightHand");
        var source = model.Mesh;
        var used = source.GetIndices().ToArray().Where(index => source.Uvs[index].Z == forearm || source.Uvs[index].Z == bone.Parent).ToArray();
        var mesh = new Mesh("Arm");
        mesh.SetVertices([.. used.Select(index => source.Uvs[index].Z == forearm ? source.Vertices[index] : (source.Vertices[index] - bone.Position) * upperArmScale)]);
        mesh.SetNormals([.. used.Select(index => source.Normals[index])]);
        mesh.SetUvs(used.Select(index => new Vector2(source.Uvs[index].X, source.Uvs[index].Y)).ToArray());
        mesh.SetIndices([.. Enumerable.Range(0, used.Length)]);
        return mesh;
    }
}
