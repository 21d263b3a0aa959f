using System.Numerics;
using Tamberlyn.Engine;
using Xunit;

namespace Tamberlyn.Engine.Tests.Graphics;

public class BoxModelTests
{
    static BoxModel Read(string text, string? form = null) =>
        BoxModel.Read(DataNode.Parse(new StringReader(text), "model.yaml"), "", form);

    [Fact]
    public void Uvs_are_projected_from_the_face_position()
    {
        var model = Read("boxes: [{from: [0, 8, 0], to: [8, 32, 32], texture: oak}]");

        var front = model.Faces.Single(face => face.Normal == Vector3.UnitZ);

        // Seen from the front, the left end of the block is the right edge of the texture.
        Assert.Equal(new ModelVertex(new Vector3(-0.25f, 0.25f, 0.5f), new Vector2(0.75f, 0.25f)), front.A);
        Assert.Equal(new ModelVertex(new Vector3(-0.5f, 1, 0.5f), new Vector2(1, 1)), front.C);
    }

    [Fact]
    public void Corners_run_clockwise_on_every_side()
    {
        foreach (var face in Read("boxes: [{from: [2, 3, 4], to: [20, 21, 22], texture: oak}]").Faces)
        {
            // In a left-handed space the cross product of clockwise edges points at the viewer.
            var outward = Vector3.Cross(face.B.Position - face.A.Position, face.C.Position - face.A.Position);
            Assert.Equal(face.Normal, Vector3.Normalize(outward));
        }
    }

    [Fact]
    public void Faces_are_split_at_block_edges_so_uvs_stay_within_the_texture()
    {
        var model = Read("boxes: [{from: [0, 0, -32], to: [32, 8, 32], texture: oak}]");

        Assert.Equal(10, model.Faces.Count);
        Assert.All(model.Faces.SelectMany(face => new[] { face.A, face.B, face.C, face.D }), corner =>
        {
            Assert.InRange(corner.Uv.X, 0, 1);
            Assert.InRange(corner.Uv.Y, 0, 1);
        });
    }

    [Theory]
    [InlineData("closed", 12)]
    [InlineData("open", 6)]
    [InlineData(null, 12)]
    public void A_model_without_a_chosen_form_is_drawn_in_its_first_one(string? form, int faces)
    {
        const string text = """
            texture: oak
            boxes: [{from: [0, 0, 0], to: [4, 4, 4]}]
            forms:
              closed: [{from: [4, 0, 0], to: [8, 4, 4]}]
              open: []
            """;
        Assert.Equal(faces, Read(text, form).Faces.Count);
    }

    [Theory]
    [InlineData("boxes: [{from: [0, 0, 0], to: [4, 4, 4]}]", "a box without a texture")]
    [InlineData("boxes: [{from: [5, 0, 0], to: [4, 4, 4], texture: oak}]", "lower left back corner")]
    [InlineData("boxes: [{from: [0, 0, 0], to: [4, 4, 4], texture: oak, tpo: iron}]", "no 'tpo'")]
    public void Errors_report_the_file_and_line(string text, string expected)
    {
        var error = Assert.Throws<DataException>(() => Read(text));
        Assert.Contains("model.yaml:1", error.Message);
        Assert.Contains(expected, error.Message);
    }
}
