using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// Builds the one mesh of a figure, in the vertex format of <see cref="SkinnedMeshRenderer"/>. Every four vertices are a quad.
/// </summary>
static class FigureMeshBuilder
{
    /// <summary>UVs stay this many pixels inside their rectangle, so that rounding never samples the texel beside it.</summary>
    const float UvInset = 0.02f;

    /// <summary>Clockwise from the lower left, as seen from outside.</summary>
    static readonly Vector2[] corners = [new(0, 1), new(0, 0), new(1, 0), new(1, 1)];

    public static Mesh Build(FigureModel model)
    {
        List<Vector3> positions = [], normals = [], uvs = [];
        List<Color> outlineDirections = [];
        List<int> indices = [];
        foreach (var box in model.Boxes)
            foreach (var side in Enum.GetValues<BoxSide>())
                AddQuad(box, side);

        var mesh = new Mesh(model.Name);
        mesh.SetVertices([.. positions]);
        mesh.SetNormals([.. normals]);
        mesh.SetUvs([.. uvs]);
        mesh.SetColors([.. outlineDirections]);
        mesh.SetIndices([.. indices]);
        mesh.Bounds = Bounds.FromPoints([.. positions.Select((position, i) => Vector3.Transform(position, model.GetRestMatrix((int)uvs[i].Z)))]);
        return mesh;

        void AddQuad(FigureBox box, BoxSide side)
        {
            var (x, y, width, height) = box.GetTextureRect(side);
            if (width == 0 || height == 0)
                return;
            var first = positions.Count;
            indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
            for (var i = 0; i < corners.Length; i++)
            {
                // Reflection reverses the winding.
                var corner = corners[box.IsReflected ? corners.Length - 1 - i : i];
                var texel = new Vector2(x + UvInset, y + UvInset) + corner * new Vector2(width - 2 * UvInset, height - 2 * UvInset);
                var direction = box.GetCornerDirection(side, corner);
                positions.Add(box.GetPosition(side, corner) / FigureModel.PixelsPerBlock);
                normals.Add(box.GetNormal(side));
                uvs.Add(new Vector3(texel.X / model.TextureSize.X, 1 - texel.Y / model.TextureSize.Y, box.Bone));
                outlineDirections.Add(new Color(direction.X, direction.Y, direction.Z, 1));
            }
        }
    }
}
