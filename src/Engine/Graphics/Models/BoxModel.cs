using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// A model made of boxes, defined in a data file. A block is 32 units wide, so one unit is one texel of a 32-pixel texture.
/// UVs are projected from each face's position, so the texture continues across adjacent boxes.
/// </summary>
/// <remarks>
/// The front faces +z. Coordinates in the file are relative to the block's lower left back corner.
/// <code>
/// texture: oak                                   # default texture
/// boxes:                                         # drawn in every form
///   - {from: [14, 0, 14], to: [18, 32, 18]}
///   - {from: [0, 20, 15], to: [32, 24, 17], top: iron, back: none, rotation: [0, 45, 0], pivot: [16, 0, 16]}
/// forms:                                         # "Models/gate:open" is the gate in the form "open", "Models/gate" in the first one
///   closed: []
///   open:
///     - {from: [0, 2, 0], to: [3, 30, 16]}
/// </code>
/// <c>inherits</c> inherits from another model, and <c>textures</c> replaces its textures: {white: red}.
/// </remarks>
public sealed class BoxModel
{
    public const int UnitsPerBlock = 32;

    static readonly string[] sides = ["left", "right", "bottom", "top", "back", "front"];

    readonly List<ModelFace> faces = [];

    public IReadOnlyList<ModelFace> Faces => faces;

    /// <summary>Reads "folder/model" or "folder/model:form" below the content folder; null when there is no such file.</summary>
    public static BoxModel? Load(string path)
    {
        var (file, form) = path.Split(':') is [var name, var chosen] ? (name, chosen) : (path, null);
        if (Assets.FindFile(file, ".yaml") is not { } found)
            return null;
        return Read(DataNode.Load(found), file, form);
    }

    /// <summary>Builds a model from parsed data. The path is used to resolve <c>inherits</c> references.</summary>
    public static BoxModel Read(DataNode node, string path = "", string? form = null)
    {
        var model = new BoxModel();
        model.Add(node, path, form, textureName => textureName);
        return model;
    }

    /// <summary>The names of a model's forms, or the inherited ones if it defines none.</summary>
    public static IReadOnlyList<string> GetForms(string path)
    {
        if (Assets.FindFile(path, ".yaml") is not { } file)
            return [];
        var node = DataNode.Load(file);
        if (node["forms"] is { } forms)
            return [.. forms.Entries.Select(entry => entry.Key)];
        return node["inherits"] is { } inherited ? GetForms(GetSiblingPath(path, inherited.Text)) : [];
    }

    static string GetSiblingPath(string path, string other) => path[..(path.LastIndexOf('/') + 1)] + other;

    void Add(DataNode node, string path, string? form, Func<string, string> remapTexture)
    {
        if (node["inherits"] is { } inherited)
            AddInherited(node, inherited, path, form, remapTexture);

        var textureName = node["texture"]?.Text;
        foreach (var box in node["boxes"]?.Items ?? [])
            AddBox(box, textureName, remapTexture);

        if (node["forms"] is not { } forms)
            return;
        var boxes = form is null ? forms.Entries.FirstOrDefault().Value : forms[form];
        foreach (var box in (boxes ?? throw forms.Error($"the model has no form '{form}'")).Items)
            AddBox(box, textureName, remapTexture);
    }

    void AddInherited(DataNode node, DataNode inherited, string path, string? form, Func<string, string> remapTexture)
    {
        var other = GetSiblingPath(path, inherited.Text);
        var file = other != path ? Assets.FindFile(other, ".yaml") : null;
        if (file is null)
            throw inherited.Error($"there is no other model '{inherited.Text}'");
        var replacements = node["textures"]?.Entries.ToDictionary(entry => entry.Key, entry => entry.Value.Text) ?? [];
        Add(DataNode.Load(file), other, form, textureName => remapTexture(replacements.GetValueOrDefault(textureName, textureName)));
    }

    void AddBox(DataNode box, string? textureName, Func<string, string> remapTexture)
    {
        var from = ReadVector(box, "from") ?? throw box.Error("a box needs 'from: [x, y, z]'");
        var to = ReadVector(box, "to") ?? throw box.Error("a box needs 'to: [x, y, z]'");
        if (from.X > to.X || from.Y > to.Y || from.Z > to.Z)
            throw box.Error("'from' has to be the lower left back corner of the box");

        foreach (var (key, value) in box.Entries)
            if (key is not ("from" or "to" or "texture" or "rotation" or "pivot") && !sides.Contains(key))
                throw value.Error($"a box has no '{key}'");

        var rotation = Matrix4x4.Identity;
        if (ReadVector(box, "rotation") is { } degrees)
        {
            var pivot = ReadVector(box, "pivot") ?? (from + to) / 2;
            rotation = Matrix4x4.CreateTranslation(-pivot) * Matrix4x4.CreateFromQuaternion(Angles.FromEuler(degrees)) * Matrix4x4.CreateTranslation(pivot);
        }

        for (var side = 0; side < sides.Length; side++)
        {
            var faceTexture = (box[sides[side]] ?? box["texture"])?.Text ?? textureName ?? throw box.Error("a box without a texture");
            if (faceTexture != "none" && !IsRedundantFace(side, to - from))
                AddFace(side, from, to, rotation, remapTexture(faceTexture));
        }
    }

    /// <summary>A box of zero thickness keeps only the second of its two coincident faces; the other four have no area.</summary>
    static bool IsRedundantFace(int side, Vector3 size)
    {
        var flat = size.X == 0 ? 0 : size.Y == 0 ? 1 : size.Z == 0 ? 2 : -1;
        return flat >= 0 && side != flat * 2 + 1;
    }

    /// <summary>Splits the face at texture boundaries, because textures in an atlas can't repeat.</summary>
    void AddFace(int side, Vector3 from, Vector3 to, Matrix4x4 rotation, string textureName)
    {
        var (left, right, top, bottom) = side switch
        {
            0 => (-to.Z, -from.Z, -to.Y, -from.Y),
            1 => (from.Z, to.Z, -to.Y, -from.Y),
            2 => (from.X, to.X, from.Z, to.Z),
            3 => (-to.X, -from.X, from.Z, to.Z),
            4 => (from.X, to.X, -to.Y, -from.Y),
            _ => (-to.X, -from.X, -to.Y, -from.Y),
        };
        var normal = Vector3.TransformNormal(Normal(side), rotation);
        foreach (var (x0, x1) in SplitAtBlockEdges(left, right))
            foreach (var (y0, y1) in SplitAtBlockEdges(top, bottom))
            {
                ModelVertex Vertex(float x, float y) => new(
                    UnitsToBlocks(Vector3.Transform(GetFacePosition(side, from, to, x, y), rotation)),
                    new Vector2(ToUv(x, x0), 1 - ToUv(y, y0)));
                faces.Add(new ModelFace(textureName, normal, Vertex(x0, y1), Vertex(x0, y0), Vertex(x1, y0), Vertex(x1, y1)));
            }
    }

    static IEnumerable<(float From, float To)> SplitAtBlockEdges(float from, float to)
    {
        while (from < to)
        {
            var end = Math.Min(to, (MathF.Floor(from / UnitsPerBlock) + 1) * UnitsPerBlock);
            yield return (from, end);
            from = end;
        }
    }

    static float ToUv(float value, float pieceStart) => value / UnitsPerBlock - MathF.Floor(pieceStart / UnitsPerBlock);

    /// <summary>Maps face coordinates (right and down, as seen from outside) to a position in model units.</summary>
    static Vector3 GetFacePosition(int side, Vector3 from, Vector3 to, float across, float down) => side switch
    {
        0 => new Vector3(from.X, -down, -across),
        1 => new Vector3(to.X, -down, across),
        2 => new Vector3(across, from.Y, down),
        3 => new Vector3(-across, to.Y, down),
        4 => new Vector3(across, -down, from.Z),
        _ => new Vector3(-across, -down, to.Z),
    };

    static Vector3 Normal(int side) => side switch
    {
        0 => -Vector3.UnitX,
        1 => Vector3.UnitX,
        2 => -Vector3.UnitY,
        3 => Vector3.UnitY,
        4 => -Vector3.UnitZ,
        _ => Vector3.UnitZ,
    };

    static Vector3 UnitsToBlocks(Vector3 units) =>
        new(units.X / UnitsPerBlock - 0.5f, units.Y / UnitsPerBlock, units.Z / UnitsPerBlock - 0.5f);

    static Vector3? ReadVector(DataNode box, string key) => box[key] is { } value ? DataReader.Read<Vector3>(value) : null;
}

/// <summary>A textured quad of a model. Its vertices run clockwise from the lower left as seen from outside.</summary>
public readonly record struct ModelFace(string TextureName, Vector3 Normal, ModelVertex A, ModelVertex B, ModelVertex C, ModelVertex D);

/// <summary>A position in blocks from the model's bottom center, and its UV: (0, 0) lower left, (1, 1) upper right.</summary>
public readonly record struct ModelVertex(Vector3 Position, Vector2 Uv);
