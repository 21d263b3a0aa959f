/*
 * Turns queued draws into OpenGL calls and owns the GPU helpers behind them. A view goes through
 * an optional DrawShadows, then Draw, then any canvases and finally EndView; shadow strength
 * passes from the first step to the second through a field. Draw builds batches from the queue,
 * and BindMaterial and ApplyState skip program and state changes that are already in effect. While
 * post-processing is active, BindTarget sends views and canvases to the scene buffer, and EndView
 * finishes it into the real target.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>The OpenGL 3.3 backend. Uses multi-draw indirect when the driver supports 4.3.</summary>
sealed unsafe class GlDevice : IGraphicsDevice
{
    readonly GL gl;
    readonly uint cameraBuffer;
    readonly uint emptyVertexArray;
    readonly DrawList draws;
    readonly GeometryPool geometry;
    readonly ProgramCache programs;
    readonly TextureCache textures;
    readonly BoneBuffer bones;
    readonly ShadowMap shadows;
    readonly SceneDepth sceneDepth;
    readonly PostProcessor postProcessor;
    readonly UiRenderer uiRenderer;
    readonly Shader uiShader = Shader.Find("Ui");
    readonly Material sky = new(Shader.Find("Sky"));
    /// <summary>
    /// The program last put to use here, or null when another may be bound, which forces the next
    /// Use.
    /// </summary>
    GlProgram? program;
    ShaderState state;
    /// <summary>
    /// False until the first ApplyState, which then sets every capability instead of comparing
    /// against a state the context was never given.
    /// </summary>
    bool isStateKnown;
    /// <summary>
    /// Set at the end of DrawShadows and cleared at the end of Draw, so a shadow map counts for one
    /// view only.
    /// </summary>
    float shadowStrength;

    public GlDevice(Func<string, nint> getProcAddress)
    {
        gl = GL.GetApi(getProcAddress);
        // Version 4.3 becomes 43, the threshold for indirect draws.
        var version = gl.GetInteger(GetPName.MajorVersion) * 10 + gl.GetInteger(GetPName.MinorVersion);
        GlErrors.EnableLogging(gl, version);
        cameraBuffer = gl.GenBuffer();
        emptyVertexArray = gl.GenVertexArray();
        draws = new DrawList(gl, hasIndirectDraws: version >= 43);
        geometry = new GeometryPool(gl, draws.InstanceBuffer);
        programs = new ProgramCache(gl);
        textures = new TextureCache(gl);
        bones = new BoneBuffer(gl, textures);
        shadows = new ShadowMap(gl, textures);
        sceneDepth = new SceneDepth(gl, textures);
        postProcessor = new PostProcessor(gl, programs, textures);
        uiRenderer = new UiRenderer(gl, textures);
        gl.FrontFace(FrontFaceDirection.CW);
        // Rows are tightly packed; the default alignment of 4 would expect padding after rows
        // whose byte length is not a multiple of 4.
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        // Fragments at exactly the stored depth pass, including those at the far plane over a
        // cleared buffer.
        gl.DepthFunc(DepthFunction.Lequal);
    }

    public void BeginFrame() => GpuObject.DeletePending(gl);

    public void DrawShadows(in RenderView sun, DrawQueue queue)
    {
        PrepareDraws(queue, sun.Position);
        shadows.Begin(sun);
        SetCamera(sun, 1, 1);
        Clear(sun);
        foreach (ref readonly var batch in draws.Batches)
        {
            // Transparent batches cast no shadow; stopping here relies on the list putting opaque
            // batches first.
            if (batch.IsTransparent)
                break;
            BindMaterial(batch.Material);
            draws.Draw(batch);
        }
        // Unbinds the vertex array so that later index buffer bindings cannot alter it.
        gl.BindVertexArray(0);
        shadows.End();
        shadowStrength = ShadowView.Strength;
    }

    public void Draw(in RenderView view, DrawQueue queue)
    {
        PrepareDraws(queue, view.Position);
        var (width, height) = SizeOf(view.Target);
        // Begin has to come before BindTarget, which picks the scene buffer only once
        // post-processing is active.
        if (PostProcessor.IsEnabledFor(view))
            postProcessor.Begin(view, width, height);
        BindTarget(view.Target);
        SetCamera(view, width, height);
        Clear(view);
        // Counts as drawn for other backgrounds, so neither DrawSky call below runs.
        var isSkyDrawn = view.Background != CameraBackground.Sky;
        var isDepthCopied = false;
        foreach (ref readonly var batch in draws.Batches)
        {
            // The sky is drawn after opaque geometry, so the depth test skips covered pixels.
            if (!isSkyDrawn && batch.Material.Queue >= RenderQueue.AfterSky)
            {
                DrawSky();
                isSkyDrawn = true;
            }
            if (!isDepthCopied && batch.Material.Program.ReadsSceneDepth)
            {
                // One copy per view, taken just before the first batch that reads it, so it holds
                // what was drawn up to then and nothing later.
                sceneDepth.Copy(width, height);
                isDepthCopied = true;
            }
            BindMaterial(batch.Material);
            draws.Draw(batch);
        }
        // Still pending when no batch is queued at or after AfterSky, including when there are no
        // batches.
        if (!isSkyDrawn)
            DrawSky();
        gl.BindVertexArray(0);
        shadowStrength = 0;
    }

    public void EndView(in RenderView view)
    {
        if (!postProcessor.IsActive)
            return;
        // Going through ApplyState keeps the cached state true to the context.
        ApplyState(new ShaderState(CullMode.Off, BlendMode.Off, WritesDepth: false, TestsDepth: false));
        postProcessor.Finish(view.Target is null ? Screen.FrameBuffer : textures.GetOrUpload(view.Target).FrameBuffer);
        // Finish may leave a program of its own in use.
        program = null;
    }

    public void Clear()
    {
        BindTarget(null);
        gl.ClearColor(0, 0, 0, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);
    }

    public void Draw(UiDrawList canvasMesh, in Matrix4x4 toClip, RenderTexture? target, bool testsDepth)
    {
        BindTarget(target);
        var next = programs.GetOrCompile(uiShader);
        // A program compiled just now cannot equal the tracked one, so it is put to use here even
        // if compiling bound another.
        if (program != next)
            next.Use();
        program = next;
        // The shader decides culling, blending and depth writes; only the depth test is the
        // caller's choice.
        ApplyState(uiShader.Source.State with { TestsDepth = testsDepth });
        uiRenderer.Draw(next, canvasMesh, toClip);
        gl.BindVertexArray(0);
    }

    public Texture2D ReadPixels(RenderTexture texture)
    {
        var result = new Texture2D(texture.Width, texture.Height) { Name = texture.Name };
        var pixels = new Pixel[texture.Width * texture.Height];
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, textures.GetOrUpload(texture).FrameBuffer);
        // Waits until the GPU has finished drawing the texture. Its framebuffer stays bound
        // afterwards; the draw methods bind their own through BindTarget.
        fixed (Pixel* data = pixels)
            gl.ReadPixels(0, 0, (uint)texture.Width, (uint)texture.Height, PixelFormat.Rgba, PixelType.UnsignedByte, data);
        result.SetPixels(pixels);
        return result;
    }

    public int CountObjects()
    {
        // Drivers hand out the lowest free names. Asking the driver also finds objects that the engine has lost track of.
        const uint MaxName = 1 << 16;
        var count = 0;
        // Each object type has its own names, so one number can count up to five times. Names that
        // were generated but never bound are not counted.
        for (var name = 1u; name < MaxName; name++)
        {
            count += gl.IsTexture(name) ? 1 : 0;
            count += gl.IsBuffer(name) ? 1 : 0;
            count += gl.IsVertexArray(name) ? 1 : 0;
            count += gl.IsFramebuffer(name) ? 1 : 0;
            count += gl.IsRenderbuffer(name) ? 1 : 0;
        }
        return count;
    }

    /// <summary>
    /// Must run while the context is still current, since the deletions are OpenGL calls; gl itself
    /// therefore goes last.
    /// </summary>
    public void Dispose()
    {
        GpuObject.DeletePending(gl);
        draws.Delete();
        geometry.Delete();
        programs.Delete();
        uiRenderer.Delete();
        bones.Delete();
        shadows.Delete();
        sceneDepth.Delete();
        postProcessor.Delete();
        gl.DeleteBuffer(cameraBuffer);
        gl.DeleteVertexArray(emptyVertexArray);
        gl.Dispose();
    }

    void PrepareDraws(DrawQueue queue, Vector3 eye)
    {
        draws.Build(queue, eye, geometry, programs);
        bones.Upload(queue.BoneRows);
        // Compiling a shader variant may have bound another program.
        program = null;
    }

    static (int Width, int Height) SizeOf(RenderTexture? target) =>
        target is null ? (Screen.Width, Screen.Height) : (target.Width, target.Height);

    /// <summary>Binds the target (null for the screen), or the scene buffer while post-processing is active.</summary>
    void BindTarget(RenderTexture? target)
    {
        // The size is that of the target even when the scene buffer is bound in its place; Draw
        // passes the same size to Begin.
        var (width, height) = SizeOf(target);
        var frameBuffer = postProcessor.IsActive ? postProcessor.SceneBuffer : target is null ? Screen.FrameBuffer : textures.GetOrUpload(target).FrameBuffer;
        gl.BindRenderTarget(frameBuffer, width, height);
    }

    void SetCamera(in RenderView view, int width, int height)
    {
        var block = CameraBlock.From(view, width, height, shadows.WorldToShadow, shadowStrength);
        gl.BindBuffer(BufferTargetARB.UniformBuffer, cameraBuffer);
        // Replacing the storage spares the driver a wait for earlier draws that still read the
        // previous camera.
        gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)sizeof(CameraBlock), &block, BufferUsageARB.StreamDraw);
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, 0, cameraBuffer);
    }

    void Clear(in RenderView view)
    {
        if (view.Background == CameraBackground.Nothing)
            return;
        // glClear obeys the depth mask, so a state left by an earlier draw with depth writes off
        // would keep the old depth.
        ApplyState(ShaderState.Default);
        // With a sky background only depth is cleared, as DrawSky supplies the colour.
        var mask = ClearBufferMask.DepthBufferBit;
        if (view.Background == CameraBackground.Color)
        {
            var color = view.BackgroundColor;
            gl.ClearColor(color.R, color.G, color.B, color.A);
            mask |= ClearBufferMask.ColorBufferBit;
        }
        gl.Clear(mask);
    }

    void DrawSky()
    {
        BindMaterial(GpuMaterial.Prepare(sky, programs));
        // One triangle without vertex attributes; a core profile context still demands a bound
        // vertex array.
        gl.BindVertexArray(emptyVertexArray);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    void BindMaterial(GpuMaterial material)
    {
        if (program != material.Program)
        {
            program = material.Program;
            program.Use();
        }
        material.Apply(gl, textures);
        ApplyState(material.State);
    }

    /// <summary>
    /// Culling, blending and depth settings must change only through here, or the cached state goes
    /// stale and needed calls are skipped.
    /// </summary>
    void ApplyState(ShaderState next)
    {
        if (isStateKnown && state == next)
            return;
        if (!isStateKnown || state.Cull != next.Cull)
        {
            SetEnabled(EnableCap.CullFace, next.Cull != CullMode.Off);
            gl.CullFace(next.Cull == CullMode.Front ? TriangleFace.Front : TriangleFace.Back);
        }
        if (!isStateKnown || state.Blend != next.Blend)
        {
            SetEnabled(EnableCap.Blend, next.Blend != BlendMode.Off);
            SetBlend(next.Blend);
        }
        if (!isStateKnown || state.TestsDepth != next.TestsDepth)
            SetEnabled(EnableCap.DepthTest, next.TestsDepth);
        if (!isStateKnown || state.WritesDepth != next.WritesDepth)
            gl.DepthMask(next.WritesDepth);
        (state, isStateKnown) = (next, true);
    }

    void SetBlend(BlendMode mode)
    {
        // Alpha is blended separately so that an opaque target stays opaque, which screenshots need.
        var (source, target) = mode switch
        {
            BlendMode.Add => (BlendingFactor.SrcAlpha, BlendingFactor.One),
            BlendMode.Multiply => (BlendingFactor.DstColor, BlendingFactor.Zero),
            _ => (BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha),
        };
        // Example: over an opaque target with alpha 1, a source alpha of 0.25 gives 0.25 + 1 * (1
        // - 0.25) = 1.
        gl.BlendFuncSeparate(source, target, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
    }

    void SetEnabled(EnableCap capability, bool on)
    {
        if (on)
            gl.Enable(capability);
        else
            gl.Disable(capability);
    }
}
