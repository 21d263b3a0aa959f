/*
 * Lets ModelImage draw with textures given as Bitmap, and turns its result back into one. Rows are
 * flipped on the way in and on the way out, as the two sides count them from opposite ends: row 0
 * of 64 becomes row 63.
 */
using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>Draws box models with painted textures; see <see cref="ModelImage"/>.</summary>
public sealed class ModelView(int size, float yaw = 45, float pitch = 30)
{
    readonly ModelImage image = new(size, yaw, pitch);

    public Bitmap Draw(IReadOnlyList<ModelFace> faces, Func<string, Bitmap> getTexture, IEnumerable<ModelFace>? framing = null)
    {
        var drawn = image.Draw(faces, name => ToTexture(getTexture(name)), framing);
        // The pattern matches any pixel and only gives it a name, so the default is not reached.
        return Bitmap.From((x, y) => drawn[x, drawn.Height - 1 - y] is var pixel ? new Rgba(pixel.R, pixel.G, pixel.B, pixel.A) : default, size, size);
    }

    static Texture2D ToTexture(Bitmap bitmap)
    {
        var texture = new Texture2D(bitmap.Width, bitmap.Height);
        for (var y = 0; y < bitmap.Height; y++)
            for (var x = 0; x < bitmap.Width; x++)
                texture[x, bitmap.Height - 1 - y] = bitmap[x, y] is var color ? new Pixel(color.R, color.G, color.B, color.A) : default;
        return texture;
    }
}
