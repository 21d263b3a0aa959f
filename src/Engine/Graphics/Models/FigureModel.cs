using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// A character, creature or vehicle model: a bone hierarchy with boxes attached to the bones.
/// assets/Models/Figures/README.md describes the file format.
/// </summary>
public sealed class FigureModel : EngineObject
{
    public const float PixelsPerBlock = 32;
    public const string Folder = "Models/Figures";

    /// <summary>Room in the culling bounds for clips that move or scale bones below the root.</summary>
    const float CullingMargin = 1.7f;

    readonly InheritedNode file;
    readonly HashSet<string> removedBones;
    Mesh? mesh;
    Material? material;

    FigureModel(DataNode node, string texturePath = "")
    {
        file = InheritedNode.Resolve(node);
        file.CheckKeys("inherits", "abstract", "texture", "animations", "motionScale", "bones");
        IsAbstract = node["abstract"]?.Bool() ?? false;
        TexturePath = file["texture"]?.Text ?? (IsAbstract ? "" : texturePath);
        MotionScale = file["motionScale"]?.Float() ?? 1;
        if (file["animations"] is { } path)
            Animations = Assets.Load<AnimatorController>(path.Text) ?? throw path.Error($"there is no animation file '{path.Text}'");
        var reader = new FigureReader(file);
        (Bones, Boxes, removedBones) = (reader.Bones, reader.Boxes, reader.RemovedBones);
        TextureSize = FigureTexturePacker.Pack(Boxes);
        CullingRadius = Boxes.Select(GetMaxDistanceFromRoot).DefaultIfEmpty().Max() * CullingMargin;
    }

    /// <summary>True for a body plan, which exists to be inherited from and needs no texture.</summary>
    public bool IsAbstract { get; }

    /// <summary>Parents come before their children; the first bone is the root.</summary>
    public IReadOnlyList<FigureBone> Bones { get; }

    public IReadOnlyList<FigureBox> Boxes { get; }

    /// <summary>The texture at the model's own path, with "Textures" for "Models", unless the file names another. Empty for a body plan.</summary>
    public string TexturePath { get; }

    /// <summary>Size of the packed texture layout in pixels. A texture may be a multiple of it.</summary>
    public Vector2Int TextureSize { get; }

    public AnimatorController? Animations { get; }

    /// <summary>Multiplies the position tracks of clips, so that small and large figures can share them.</summary>
    public float MotionScale { get; }

    /// <summary>The mesh that all instances share. Its bounds are those of the rest pose.</summary>
    public Mesh Mesh => mesh ??= FigureMeshBuilder.Build(this);

    /// <summary>Radius around the root bone, in its space, that contains the figure however its bones are rotated.</summary>
    internal float CullingRadius { get; }

    /// <summary>Returns null if the file doesn't exist.</summary>
    public static FigureModel? Load(string path) =>
        Assets.FindFile(path, ".yaml") is { } file ? new FigureModel(DataNode.Load(file), "Textures" + path[path.IndexOf('/')..]) : null;

    public static FigureModel Read(DataNode file) => new(file);

    /// <summary>Instantiates the model: an object with a <see cref="Figure"/>, its bones and renderer, and an <see cref="Animator"/> if it has animations.</summary>
    public Figure Build(Transform? parent = null)
    {
        material ??= new Material(Shader.Find("Entity"), Name) { MainTexture = TexturePath.Length > 0 ? Texture2D.Find(TexturePath) : null };
        var figure = new SceneObject(Name, parent).Add<Figure>();
        figure.Initialize(this, material);
        return figure;
    }

    /// <summary>Bone space to figure space in the rest pose, in blocks.</summary>
    public Matrix4x4 GetRestMatrix(int bone) => bone < 0 ? Matrix4x4.Identity : Bones[bone].LocalMatrix * GetRestMatrix(Bones[bone].Parent);

    /// <summary>Checks the references to other assets: the texture, and the bones that the clips animate.</summary>
    public IEnumerable<DataException> FindErrors()
    {
        if (TexturePath.Length > 0)
        {
            if (Assets.Load<Texture2D>(TexturePath) is not { } texture)
            {
                var message = $"there is no texture '{TexturePath}'";
                yield return file["texture"]?.Error(message) ?? file.Error(message);
            }
            else if (texture.Width % TextureSize.X != 0 || texture.Width * TextureSize.Y != texture.Height * TextureSize.X)
                yield return file.Error($"the texture '{TexturePath}' is {texture.Width} x {texture.Height}, but the boxes need {TextureSize.X} x {TextureSize.Y} or a multiple");
        }
        foreach (var clip in Animations?.Clips ?? [])
            foreach (var track in clip.Tracks.DistinctBy(static track => track.Bone))
                if (!removedBones.Contains(track.Bone) && !Bones.Any(bone => bone.Name == track.Bone))
                    yield return track.Source.Error($"the clip '{clip.Name}' animates '{track.Bone}', which is not a bone of '{Name}'");
    }

    float GetMaxDistanceFromRoot(FigureBox box)
    {
        var center = Vector3.Transform((box.From + box.To) / 2, box.Rotation);
        var distance = (center.Length() + ((box.To - box.From) / 2 + new Vector3(box.Inflate)).Length()) / PixelsPerBlock;
        for (var bone = Bones[box.Bone]; bone.Parent >= 0; bone = Bones[bone.Parent])
            distance = distance * Math.Max(bone.Scale.X, Math.Max(bone.Scale.Y, bone.Scale.Z)) + bone.Position.Length();
        return distance;
    }
}
