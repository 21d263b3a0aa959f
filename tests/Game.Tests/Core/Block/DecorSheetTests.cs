/*
 * Checks that the faces of a block model show the same pixels on the shared sheet as on their own
 * textures. For each face it compares the pixel at the center, once through the model's own
 * coordinates and once through those of the mesh.
 */
using System.Numerics;
using Tamberlyn.Engine;
using Xunit;

namespace Tamberlyn.Game.Tests.Core.Block;

public class DecorSheetTests
{
    [Fact]
    public void A_model_finds_its_textures_in_the_part_of_the_sheet_that_chunks_reach()
    {
        var model = BoxModel.Load("Models/Blocks/chest")!;
        var mesh = DecorAtlas.CreateMesh(model);
        var sheet = DecorAtlas.CreateTexture();

        for (var i = 0; i < model.Faces.Count; i++)
        {
            var face = model.Faces[i];
            var texture = Assets.Load<Texture2D>(DecorAtlas.Folder + face.TextureName)!;
            // A and C are opposite corners, as are the first and third of the four mesh vertices
            // of a face, so both averages give the face's center.
            var onTexture = (face.A.Uv + face.C.Uv) / 2;
            var onMesh = (mesh.Uvs[i * 4] + mesh.Uvs[i * 4 + 2]) / 2;

            // The chunk mesher moves coordinates from 0..1 into the upper left sixteenth.
            var onSheet = new Vector2(onMesh.X * 0.25f, onMesh.Y * 0.25f + 0.75f);
            Assert.Equal(At(texture, onTexture), At(sheet, onSheet));
        }
    }

    /// <summary>
    /// The small addition keeps a product such as 7.9999 from being cut down to 7 instead of 8.
    /// </summary>
    static Pixel At(Texture2D texture, Vector2 uv) =>
        texture[(int)(uv.X * texture.Width + 0.01f), (int)(uv.Y * texture.Height + 0.01f)];
}
