/*
 * Reads the saved atlas from AtlasPath as a sprite and returns null, with a log entry, when the
 * file is missing or cannot be used.
 */
namespace Tamberlyn.World;

public static partial class SpriteUtil
{
    /// <summary>The atlas that was saved last, or null.</summary>
    public static Sprite? LoadAtlas()
    {
        if (!File.Exists(AtlasPath))
        {
            Log.Info($"Atlas not found {AtlasPath}");
            return null;
        }
        try
        {
            var texture = Texture2D.LoadPng(AtlasPath);
            // The integer division drops a remainder, so a width of 16 * SPRITES_ROW + 1 passes
            // the tile-size test and only the last test rejects it.
            if (texture.Width != texture.Height || texture.Width / SPRITES_ROW is not (16 or 32 or 64) || texture.Width % SPRITES_ROW != 0)
                throw new InvalidDataException($"{texture.Width} x {texture.Height} pixels don't hold {MAX_SPRITES} tiles");
            Log.Info($"Atlas loaded {AtlasPath}");
            return new Sprite(texture, pivot: Vector2.Zero);
        }
        catch (Exception error)
        {
            Log.Error($"{AtlasPath} is not a valid atlas: {error.Message}");
            return null;
        }
    }
}
