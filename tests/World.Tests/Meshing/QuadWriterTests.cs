/*
 * Pins the exact vertex data that the quad writers put into a mesh, for single faces and for
 * merged quads. A test writes one quad into an empty mesh, and Describe turns its texture
 * coordinates, the red and green colour channels and the indices into strings that are compared
 * with the row. Positions and the blue channel, which carries brightness, are checked separately.
 * The rows use RotatingCube, so block state and rotation show in the results.
 */
using static Tamberlyn.World.Face.BlockSide;

namespace Tamberlyn.World.Tests.Meshing;

public sealed class QuadWriterTests : MesherTest
{
    [Theory]
    [InlineData(0, 3, "1,0 0,0 0,1 1,1", "0,-1 32,1 33,1 1,-1", "012230")]
    [InlineData(5, 0, "0,0 1,0 1,1 0,1", "1,-6 193,1 192,1 0,-6", "102320")]
    [InlineData(2, 0, "0,0 0,1 1,1 1,0", "1,-3 97,1 96,1 0,-3", "102320")]
    [InlineData(2, 1, "0,1 1,1 1,0 0,0", "1,1 96,1 96,-3 1,-3", "102320")]
    [InlineData(2, 3, "1,0 0,0 0,1 1,1", "0,-3 97,-3 97,1 0,1", "102320")]
    [InlineData(3, 5, "0,0 1,0 1,1 0,1", "1,-4 128,-4 128,1 1,1", "012230")]
    [InlineData(3, 2, "0,1 0,0 1,0 1,1", "1,1 129,-4 128,-4 0,1", "012230")]
    public void Single_faces(int side, int state, string uvs, string codes, string indices)
    {
        var (mesh, face) = (new ChunkMesh(), FaceUtil.BlockFaces[side]);
        QuadWriter.AddFace<PlainUvs>(mesh, face, default, RotatingCube, state, 0.5f, 0.25f);
        Assert.Equal((uvs, codes, indices), Describe(mesh));
        // Sides 2 and 3 keep the corner order of the face table, while the upright sides start at
        // the right corner; the expected strings list the corners in that written order.
        Assert.Equal(side is 2 or 3 ? face.vertices : [face.right, face.corner, face.cornerUp, face.rightUp], mesh.vertices.Items.ToArray());
    }

    /// <summary>
    /// The quad spans 7 along x and 3 along z, which is where the sevens and threes come from: a
    /// red of 103 is 96 + 7.
    /// </summary>
    [Theory]
    [InlineData("dark", 2, 1, "0,0 3,0 3,7 0,7", "0,-3 96,3 103,3 7,-3", "012230", 0, null)]
    [InlineData("dark", 1, 0, "0,0 3,0 3,7 0,7", "0,-2 64,3 71,3 7,-2", "012230", 0, null)]
    [InlineData("sun", 3, 5, "0,0 3,0 3,7 0,7", "3,-4 0,-4 128,7 131,7", "012230", 1, Top)]
    [InlineData("sun", 2, 2, "0,3 0,0 7,0 7,3", "103,3 7,-3 0,-3 96,3", "012230", 1, Bottom)]
    [InlineData("sun", 3, 3, "3,7 0,7 0,0 3,0", "128,7 131,7 3,-4 0,-4", "012230", 1, Top)]
    [InlineData("sun", 1, 0, "7,0 7,3 0,3 0,0", "7,-2 71,3 64,3 0,-2", "012320", 1, Right)]
    [InlineData("sun", 0, 1, "0,0 0,3 7,3 7,0", "0,-5 160,3 167,3 7,-5", "012230", 1, Back)]
    [InlineData("sun", 4, 1, "0,0 0,3 7,3 7,0", "7,-2 71,3 64,3 0,-2", "012320", 1, Right)]
    [InlineData("half", 5, 1, "0,0 3,0 3,7 0,7", "7,-6 199,3 192,3 0,-6", "012320", 1, Front)]
    [InlineData("lit", 3, 1, "0,0 3,0 3,7 0,7", "0,-4 128,3 135,3 7,-4", "012230", 0.5f, null)]
    [InlineData("all", 0, 1, "0,0 0,3 7,3 7,0", "0,-5 160,3 167,3 7,-5", "012230", 0.5f, Back)]
    public void Merged_quads(string writer, int side, byte rotation, string uvs, string codes, string indices, float sun, Face.BlockSide? shadedAs)
    {
        var (mesh, block) = (new ChunkMesh(), RotatingCube);
        // The same flat rectangle serves all sides, because the side is passed as a number and is
        // not worked out from the corners.
        var quad = new Chunk.Quad(new(1, 2, 3), new(1, 2, 6), new(8, 2, 6), new(8, 2, 3), side, 0, rotation);
        Action write = writer switch
        {
            "dark" => () => FaceUtil.BuildQuadDark(quad, block, mesh),
            "sun" => () => FaceUtil.BuildQuadLight(quad, block, mesh),
            "half" => () => FaceUtil.BuildHalfQuadLight(quad, block, mesh),
            "lit" => () => FaceUtil.BuildLitQuadLight(quad.WithLight(0.5f, 0), block, mesh),
            _ => () => FaceUtil.BuildLitQuadAll(quad.WithLight(0.5f, 0), block, mesh),
        };
        write();
        Assert.Equal((uvs, codes, indices), Describe(mesh));
        // Rotation may turn the texture coordinates but must leave the corner positions in the
        // order v0 to v3.
        Assert.Equal([quad.v0, quad.v1, quad.v2, quad.v3], mesh.vertices.Items.ToArray());
        // The last corner stands for the quad. With a side in shadedAs the expected light is sun *
        // (1 - side light), otherwise plain sun; a rotated quad can take another side's shade, as
        // side 0 with rotation 1 takes that of Back.
        Assert.Equal(sun * (shadedAs is { } shaded ? 1 - LightGeneration.lightData!.GetSideLight(shaded) : 1), mesh.colors[3].B, 0.001f);
    }

    /// <summary>
    /// Single throws unless exactly one index list exists, and joining the indices without a
    /// separator stays readable because four corners need only the digits 0 to 3.
    /// </summary>
    static (string Uvs, string Codes, string Indices) Describe(ChunkMesh mesh) => (
        string.Join(' ', mesh.uvs.Items.ToArray().Select(uv => $"{uv.X},{uv.Y}")),
        string.Join(' ', mesh.colors.Items.ToArray().Select(color => $"{color.R},{color.G}")),
        string.Concat(mesh.trianglesOneMaterial.Single().Items.ToArray()));
}
