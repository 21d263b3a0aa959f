using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Draws nothing, for servers and tests.</summary>
sealed class NullDevice : IGraphicsDevice
{
    public void BeginFrame() { }

    public void DrawShadows(in View sun, DrawQueue queue) { }

    public void Draw(in View view, DrawQueue queue) { }

    public void Finish(in View view) { }

    public void Clear() { }

    public void Draw(InterfacePicture canvasMesh, in Matrix4x4 toClip, RenderTexture? target, bool testsDepth) { }

    public Texture2D Read(RenderTexture texture)
    {
        var result = new Texture2D(texture.Width, texture.Height);
        result.Fill(Color.Black);
        return result;
    }

    public void Dispose() { }
}
