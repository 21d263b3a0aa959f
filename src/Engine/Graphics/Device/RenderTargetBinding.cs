/*
 * Points GL at a framebuffer and fits the viewport to its size.
 */
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

static class RenderTargetBinding
{
    /// <summary>Draws to the whole of a framebuffer from now on.</summary>
    public static void BindRenderTarget(this GL gl, uint frameBuffer, int width, int height)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frameBuffer);
        gl.Viewport(0, 0, (uint)width, (uint)height);
        // With StartsAtTop, only the screen's framebuffer gets an upper-left origin; depth stays
        // -1 to 1.
        if (Screen.StartsAtTop)
            gl.ClipControl(frameBuffer == Screen.FrameBuffer ? ClipControlOrigin.UpperLeft : ClipControlOrigin.LowerLeft, ClipControlDepth.NegativeOneToOne);
    }
}
