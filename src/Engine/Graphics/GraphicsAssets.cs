/*
 * Registers the loaders with Assets when the module initializes, so that no code has to call
 * Register first; sprites are built on the cached or loaded Texture2D that Assets returns, and an
 * image that can't be read becomes a logged error and null.
 */
using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Tamberlyn.Engine;

/// <summary>Registers the asset loaders for shaders, textures and sprites.</summary>
static class GraphicsAssets
{
    [ModuleInitializer]
    [SuppressMessage("Usage", "CA2255", Justification = "Loading by path has to work in tests and tools that start nothing else.")]
    internal static void Register()
    {
        Assets.RegisterLoader(Shader.Load);
        Assets.RegisterLoader(LoadTexture);
        // A request for the base type Texture is answered by loading a Texture2D from the same
        // path.
        Assets.RegisterLoader<Texture>(Assets.Load<Texture2D>);
        Assets.RegisterLoader(LoadSprite);
        Assets.RegisterLoader(SpriteBorders.Load);
    }

    static Texture2D? LoadTexture(string path)
    {
        if (Assets.FindFile(path, ".png", ".jpg") is not { } file)
            return null;
        try
        {
            return Texture2D.LoadPng(file);
        }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            Log.Error(error.Message);
            return null;
        }
    }

    static Sprite? LoadSprite(string path) =>
        Assets.Load<Texture2D>(path) is { } texture ? new Sprite(texture, border: SpriteBorders.GetBorder(path)) : null;
}
