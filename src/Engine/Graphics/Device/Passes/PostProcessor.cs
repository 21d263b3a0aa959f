/*
 * Runs screen-space effects between two calls. Begin makes sure that the offscreen targets fit the
 * view, and the scene is then drawn into SceneBuffer. Finish reads that scene's color and depth,
 * fills the smaller blur and occlusion targets as the settings ask, and combines them into the
 * given frame buffer. Each pass goes through DrawPass, which draws one triangle with texture unit
 * 0 as its source. Textures are bound through the shared TextureCache, so its record must be
 * invalidated before a texture is deleted.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>
/// Captures a view in an offscreen buffer, then composites it to its target with the bloom, ambient occlusion
/// and depth of field enabled in <see cref="RenderSettings"/>.
/// </summary>
sealed unsafe class PostProcessor(GL gl, ProgramCache programs, TextureCache textures)
{
    const int BlurDivisor = 4;
    readonly Shader downsample = Shader.Find("PostDownsample");
    readonly Shader blur = Shader.Find("PostBlur");
    readonly Shader occlusion = Shader.Find("PostOcclusion");
    readonly Shader combine = Shader.Find("PostCombine");
    /// <summary>
    /// Programs whose sampler units are already set. Uniform values stay with a program, so once is
    /// enough.
    /// </summary>
    readonly HashSet<GlProgram> preparedPrograms = [];
    /// <summary>
    /// Has no attributes enabled, so the vertex shader must work out positions without vertex data.
    /// A core profile still needs a vertex array bound to draw.
    /// </summary>
    readonly uint vertexArray = gl.GenVertexArray();
    Target scene, blurred, blurScratch, occlusionTarget;
    (int Width, int Height, bool Hdr) targetFormat;
    /// <summary>
    /// Kept from Begin because Finish gets no view, yet its passes need the projection that the
    /// depth was drawn with.
    /// </summary>
    Matrix4x4 projection;

    /// <summary>True between <see cref="Begin"/> and <see cref="Finish"/>.</summary>
    public bool IsActive { get; private set; }

    public uint SceneBuffer => scene.FrameBuffer;

    public static bool IsEnabledFor(in RenderView view) =>
        view.PostProcessing && (RenderSettings.Bloom || RenderSettings.AmbientOcclusion || RenderSettings.DepthOfField);

    /// <summary>
    /// Does not bind the scene buffer for drawing: the caller does that with SceneBuffer. Creating
    /// targets changes the frame buffer binding, so bind after this call.
    /// </summary>
    public void Begin(in RenderView view, int width, int height)
    {
        IsActive = true;
        projection = view.Projection;
        // Targets are reused until the size or the HDR setting changes, as both are fixed when a
        // texture is allocated.
        if (targetFormat == (width, height, RenderSettings.Hdr))
            return;
        DeleteTargets();
        targetFormat = (width, height, RenderSettings.Hdr);
        scene = CreateTarget(width, height, hasDepth: true);
        // A 1920x1080 view gets 480x270 blur targets and a 960x540 occlusion target.
        blurred = CreateTarget(width / BlurDivisor, height / BlurDivisor);
        blurScratch = CreateTarget(width / BlurDivisor, height / BlurDivisor);
        occlusionTarget = CreateTarget(width / 2, height / 2);
    }

    /// <summary>Runs the passes. The caller must have disabled depth testing, blending and culling.</summary>
    public void Finish(uint frameBuffer)
    {
        IsActive = false;
        gl.BindVertexArray(vertexArray);
        if (RenderSettings.Bloom || RenderSettings.DepthOfField)
        {
            DrawPass(downsample, 0, blurred, scene.Color);
            // The blur is split into a horizontal and a vertical pass. It needs a second target
            // because a texture can't be read while it is drawn to. The offset is one texel, 1/480
            // for a width of 480, and the result ends up back in blurred.
            DrawPass(blur, 0, blurScratch, blurred.Color, new Vector4(1f / blurred.Width, 0, 0, 0));
            DrawPass(blur, 0, blurred, blurScratch.Color, new Vector4(0, 1f / blurred.Height, 0, 0));
        }
        if (RenderSettings.AmbientOcclusion)
            DrawPass(occlusion, 0, occlusionTarget, scene.Depth, DepthParams);
        // One bit per effect selects the variant of the combine shader: bloom with depth of field
        // gives 1 + 4 = 5. Targets of disabled effects are still bound below but were not redrawn,
        // so the variant must not rely on them.
        var effects = (RenderSettings.Bloom ? 1ul : 0) | (RenderSettings.AmbientOcclusion ? 2ul : 0) | (RenderSettings.DepthOfField ? 4ul : 0);
        textures.Bind(1, TextureTarget.Texture2D, blurred.Color);
        textures.Bind(2, TextureTarget.Texture2D, occlusionTarget.Color);
        textures.Bind(3, TextureTarget.Texture2D, scene.Depth);
        // The output is wrapped in a temporary Target that owns nothing, so DeleteTargets never
        // sees the caller's frame buffer.
        DrawPass(combine, effects, new Target { FrameBuffer = frameBuffer, Width = targetFormat.Width, Height = targetFormat.Height }, scene.Color, DepthParams);
        gl.BindVertexArray(0);
    }

    public void Delete()
    {
        DeleteTargets();
        gl.DeleteVertexArray(vertexArray);
    }

    /// <summary>xy: projection terms that linearize depth. zw: the size in UV space of one world unit at distance 1.</summary>
    Vector4 DepthParams => new(projection.M33, projection.M43, projection.M11 / 2, projection.M22 / 2);

    /// <summary>
    /// Draws source into the whole of target. The source must not be attached to the target, and
    /// the program must be in use before its uniforms are set.
    /// </summary>
    void DrawPass(Shader shader, ulong keywords, in Target target, uint source, Vector4 parameters = default)
    {
        var program = programs.GetOrCompile(shader, keywords);
        program.Use();
        if (preparedPrograms.Add(program))
        {
            // A name that the shader lacks gives location -1, which OpenGL ignores, so all passes
            // can share this setup.
            gl.Uniform1(program.GetUniformLocation("Source"), 0);
            gl.Uniform1(program.GetUniformLocation("Blurred"), 1);
            gl.Uniform1(program.GetUniformLocation("Occlusion"), 2);
            gl.Uniform1(program.GetUniformLocation("Depth"), 3);
            program.ParamsLocation = program.GetUniformLocation("Params");
        }
        // Set on every pass, since both blur passes use one program with different values.
        gl.Uniform4(program.ParamsLocation, parameters.X, parameters.Y, parameters.Z, parameters.W);
        textures.Bind(0, TextureTarget.Texture2D, source);
        gl.BindRenderTarget(target.FrameBuffer, target.Width, target.Height);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    Target CreateTarget(int width, int height, bool hasDepth = false)
    {
        // Division can round a tiny view down to 0, as 3 / 4 does, so each side is at least 1.
        var target = new Target { Width = Math.Max(width, 1), Height = Math.Max(height, 1), FrameBuffer = gl.GenFramebuffer() };
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target.FrameBuffer);
        var format = RenderSettings.Hdr ? InternalFormat.Rgba16f : InternalFormat.Rgba8;
        target.Color = CreateAttachment(target, format, PixelFormat.Rgba, PixelType.UnsignedByte, FramebufferAttachment.ColorAttachment0);
        if (hasDepth)
            target.Depth = CreateAttachment(target, InternalFormat.DepthComponent24, PixelFormat.DepthComponent, PixelType.UnsignedInt, FramebufferAttachment.DepthAttachment);
        return target;
    }

    /// <summary>
    /// Attaches to the frame buffer that is bound now, so CreateTarget binds its own first. The
    /// null data only reserves storage, which is why the pixel type need not match an HDR format.
    /// </summary>
    uint CreateAttachment(in Target target, InternalFormat format, PixelFormat layout, PixelType type, FramebufferAttachment attachment)
    {
        var texture = gl.GenTexture();
        textures.Bind(0, TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, format, (uint)target.Width, (uint)target.Height, 0, layout, type, null);
        // The default minification filter expects mipmaps, and without them the texture would be
        // incomplete.
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, attachment, TextureTarget.Texture2D, texture, 0);
        return texture;
    }

    void DeleteTargets()
    {
        foreach (var target in (ReadOnlySpan<Target>)[scene, blurred, blurScratch, occlusionTarget])
        {
            // OpenGL may hand out a deleted name again. A stale cache entry would then take the
            // new texture for one already bound. Names of 0, from targets not yet created or
            // without depth, are ignored by the delete calls.
            textures.InvalidateBindings(target.Color);
            textures.InvalidateBindings(target.Depth);
            gl.DeleteFramebuffer(target.FrameBuffer);
            gl.DeleteTexture(target.Color);
            gl.DeleteTexture(target.Depth);
        }
    }

    struct Target
    {
        public uint FrameBuffer, Color, Depth;
        public int Width, Height;
    }
}
