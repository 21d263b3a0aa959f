namespace Tamberlyn.Engine;

/// <summary>Draws nothing, for servers and tests.</summary>
sealed class NullDevice : IGraphicsDevice
{
    public void BeginFrame() { }

    public void Draw(in View view, DrawQueue queue) { }

    public Texture2D Read(RenderTexture texture)
    {
        var picture = new Texture2D(texture.Width, texture.Height);
        picture.Fill(Color.Black);
        return picture;
    }

    public void Dispose() { }
}
