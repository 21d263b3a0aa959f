using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// A character or animal model loaded from a data file: a bone hierarchy with boxes attached to each bone.
/// </summary>
/// <remarks>
/// Lengths are in pixels, 32 per block. The figure faces +z.
/// <code>
/// picture: Textures/Figures/person
/// bones:
///   Body: {at: [0, 20, 0], boxes: [{from: [-7, 0, -4], to: [7, 19, 4], place: [0, 32]}]}
///   Head: {in: Body, at: [0, 19, 0], boxes: [{from: [-8, 0, -8], to: [8, 15, 7], place: [0, 0]}]}
/// </code>
/// </remarks>
public sealed class FigureModel : EngineObject
{
    const float PixelsPerBlock = 32;
    readonly List<Bone> bones = [];
    readonly string texturePath;
    Material? material;

    FigureModel(DataNode file)
    {
        texturePath = file["picture"]?.Text ?? throw file.Error("the figure needs a picture");
        foreach (var (name, node) in (file["bones"] ?? throw file.Error("the figure needs bones")).Entries)
            bones.Add(ReadBone(name, node));
    }

    /// <summary>All boxes with the names of their bones.</summary>
    public IEnumerable<(string Bone, FigureBox Box)> Boxes => bones.SelectMany(static bone => bone.Boxes.Select(box => (bone.Name, box)));

    /// <summary>Returns null if the file doesn't exist.</summary>
    public static FigureModel? Load(string path) => Assets.FindFile(path, ".yaml") is { } file ? new FigureModel(DataNode.Load(file)) : null;

    /// <summary>Instantiates the model with one scene object per bone. Each instance gets its own material, shared by all its bones.</summary>
    public SceneObject Build(Transform? parent = null)
    {
        var root = new SceneObject(Name, parent);
        var instanceMaterial = SharedMaterial.Copy();
        var transforms = new Dictionary<string, Transform>();
        foreach (var bone in bones)
        {
            var boneObject = new SceneObject(bone.Name, bone.Parent is null ? root.Transform : transforms[bone.Parent]);
            boneObject.Transform.LocalPosition = bone.Position / PixelsPerBlock;
            transforms[bone.Name] = boneObject.Transform;
            if (bone.Boxes.Count == 0)
                continue;
            boneObject.Add<MeshFilter>().SharedMesh = bone.Mesh ??= CreateMesh(bone);
            boneObject.Add<MeshRenderer>().SharedMaterials = [instanceMaterial];
        }
        return root;
    }

    Material SharedMaterial => material ??= new Material(Shader.Find("Entity"), Name) { MainTexture = Texture2D.Find(texturePath) };

    Mesh CreateMesh(Bone bone)
    {
        var size = SharedMaterial.MainTexture is { } texture ? new Vector2(texture.Width, texture.Height) : Vector2.One;
        var builder = new FaceMeshBuilder();
        foreach (var box in bone.Boxes)
            box.AddFaces(builder, size, 1 / PixelsPerBlock);
        return builder.ToMesh($"{Name} {bone.Name}");
    }

    Bone ReadBone(string name, DataNode node)
    {
        var parent = node["in"]?.Text;
        if (parent is not null && !bones.Exists(bone => bone.Name == parent))
            throw node["in"]!.Error($"there is no bone '{parent}' before this one");
        var position = node["at"] is { } at ? DataReader.Read<Vector3>(at) : default;
        return new Bone(name, parent, position, [.. (node["boxes"]?.Items ?? []).Select(ReadBox)]);
    }

    static FigureBox ReadBox(DataNode node) => new(
        DataReader.Read<Vector3>(node["from"] ?? throw node.Error("a box needs 'from: [x, y, z]'")),
        DataReader.Read<Vector3>(node["to"] ?? throw node.Error("a box needs 'to: [x, y, z]'")),
        DataReader.Read<Vector2Int>(node["place"] ?? throw node.Error("a box needs its 'place: [x, y]' in the picture")),
        node["grow"]?.Float() ?? 0);

    sealed record Bone(string Name, string? Parent, Vector3 Position, List<FigureBox> Boxes)
    {
        public Mesh? Mesh { get; set; }
    }
}
