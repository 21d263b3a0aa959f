using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>Renders the shop icons of buildings from their structure files.</summary>
sealed class BuildingIcons(BlockTextureSet blockTextures)
{
    const int Size = 256;

    static readonly string[] sides = ["left", "right", "bottom", "top", "back", "front"];
    static readonly string[] facings = ["north", "east", "south", "west"];

    readonly Dictionary<string, Bitmap> textures = [];
    readonly Dictionary<string, ModelFace[]> shapes = [];

    public IEnumerable<(string Name, Bitmap Icon)> All() =>
        Directory.GetFiles(Path.Combine(Assets.Root, "Data", "Structures", "Buildings"), "*.yaml").Order(StringComparer.Ordinal)
            .Select(file => (Path.GetFileNameWithoutExtension(file), new ModelView(Size, 215, 22).Draw([.. GetFaces(DataNode.Load(file))], name => textures[name])));

    static ModelFace Transform(ModelFace face, Matrix4x4 matrix)
    {
        ModelVertex Move(ModelVertex vertex) => vertex with { Position = Vector3.Transform(vertex.Position, matrix) };
        return new(face.TextureName, Vector3.TransformNormal(face.Normal, matrix), Move(face.A), Move(face.B), Move(face.C), Move(face.D));
    }

    IEnumerable<ModelFace> GetFaces(DataNode structure) =>
        from floor in structure["floors"]!.Items.Index()
        from row in floor.Item.Text.TrimEnd().Split('\n').Index()
        from cell in row.Item.Index()
        let block = structure["legend"]![cell.Item.ToString()]?.Text
        where block is not null
        from face in shapes.TryGetValue(block, out var shape) ? shape : shapes[block] = CreateShape(block.Split(' '))
        select Transform(face, Matrix4x4.CreateTranslation(cell.Index, floor.Index, -row.Index));

    /// <param name="words">The block's name and state, such as "door north upper".</param>
    ModelFace[] CreateShape(string[] words)
    {
        var block = words[0];
        if (BoxModel.Load("Models/Blocks/" + block) is not { } model)
        {
            foreach (var side in sides)
                textures[$"{block} {side}"] = blockTextures.Faces.Face(block, side);
            var box = $"boxes: [{{from: [0, 0, 0], to: [32, {(words.Contains("half") ? 16 : 32)}, 32], {string.Join(", ", sides.Select(side => $"{side}: {block} {side}"))}}}]";
            return [.. BoxModel.Read(DataNode.Parse(new StringReader(box), block)).Faces];
        }
        foreach (var face in model.Faces)
            textures[face.TextureName] = blockTextures.Decor.Textures[face.TextureName];
        var turns = Math.Max(0, Array.FindIndex(facings, words.Contains));
        return words.Contains("upper") ? [] : [.. model.Faces.Select(face => Transform(face, Matrix4x4.CreateRotationY(turns * MathF.PI / 2)))];
    }
}
